import { findPost } from '../community/posts';
import { answerWithHtml, createRoute, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember } from '../members';
import { renderFrontPage, renderMorePosts, renderTabContent } from '../pages/community/page';
import { findTab } from '../pages/community/tabs';

/** The community's front page. The phone app sends the member's token as a cookie, the mobile web in the query. */
function showFrontPage(request: ServiceRequest) {
  const { query, headers, params } = request;
  const token = query.get('token') ?? /(?:^|; )token=([^;]*)/.exec(headers.cookie ?? '')?.[1];
  return answerWithHtml(
    renderFrontPage({ request, tab: findTab(params.tab), viewer: findSignedInMember(request, token) }).text,
  );
}

/**
 * A part of the front page, for the page's own script: the posts that follow the post `after`, or the whole content of a
 * tab. `length` is the number of posts that the page shows already, so that a reloaded tab is not shorter than before.
 */
function showFeedPart(request: ServiceRequest) {
  const length = Number(request.query.get('length')) || 0;
  const visit = { request, tab: findTab(request.params.tab), viewer: findSignedInMember(request), length };
  const after = findPost(request, request.query.get('after'));
  return answerWithHtml((after ? renderMorePosts(visit, after) : renderTabContent(visit)).text);
}

export const communityPage: Feature = [
  createRoute('web', 'GET', 'new-community', showFrontPage),
  createRoute('web', 'GET', 'new-community/:tab', showFrontPage),
  createRoute('web', 'GET', 'feed/:tab', showFeedPart),
];
