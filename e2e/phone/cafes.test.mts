/*
 * Drives the app through its cafe screens on a simulated phone and checks both what is on screen
 * and which requests reached the service. A test usually launches with a link, then taps, types
 * and reads, while replaced routes, stored values and remote settings fix the data it starts from.
 * Tests about timing call holdReplies before the action that sends the request, do something else
 * meanwhile, and then call the returned function to let the answer through. Moving such a hold or
 * its release changes the situation that is being tested.
 */
import assert from 'node:assert/strict';

import { EVENT_PAGE } from '../sampleAddresses';
import type { Phone } from './driver/phone';
import { signIn } from './driver/signIn';
import { HOME, walk, walkOnIos } from './driver/walk';
import { cafes } from '../../service/features/cafes';
import { answerWithData, createRoute, refuse, type ServiceRequest } from '../../service/http';
import { endSessions } from '../../service/members';

/**
 * Switches the lists of posts from numbered pages to endless scrolling. Launching with an empty
 * object instead gives the paged list.
 */
const ENDLESS = { community: { infiniteScroll: { enabled: true } } };
const POSTS = 'user-forum/1/contents';

/**
 * Lists the page numbers in the order of the requests. They stay strings, as they come from the
 * query, so expected values must be strings too.
 */
const pagesAsked = (phone: Phone, path: string) => phone.requests(path).map(({ query }) => query.get('page'));

/** Answers with three posts on each of two pages. The first post of a page is by member 7. */
function twoPages({ query }: ServiceRequest) {
  const current = Number(query.get('page'));
  const posts = [1, 2, 3].map((place) => {
    // Ids show the page and the place: page 1 has posts 11 to 13, page 2 has 21 to 23. The authors
    // are members 7, 8 and 9 on both pages, so blocking member 7 affects posts 11 and 21.
    const id = current * 10 + place;
    return { type: 13, id_contents: id, title: `글 ${id}`, id_user: 6 + place };
  });
  return answerWithData(posts, { page: { current, total: 2, contents_total: 6 } });
}

/**
 * Scrolls until the app requests the next page. The list only renders rows near the visible part, so this takes several
 * swipes.
 */
async function readOn(phone: Phone, path: string): Promise<void> {
  // The count is taken before the first swipe, so the loop ends at the first request that follows
  // it. After 20 swipes without a request it ends silently, and the caller's next check has to
  // notice that.
  const asked = phone.requests(path).length;
  for (let swipes = 0; swipes < 20 && phone.requests(path).length === asked; swipes += 1)
    await phone.scroll('가입하기');
}

walk('pulling to refresh an endless list of posts loads its first page again', async (launch, system) => {
  const phone = await launch({ link: 'kavrin://forum/1', variables: ENDLESS });
  await phone.see('가입하기');
  await readOn(phone, POSTS);
  await readOn(phone, POSTS);
  await phone.seeNo('2페이지');
  // React Native uses a different native view for the refresh gesture on each system, so the event
  // is sent to the view by its type.
  await phone.fire(
    { type: system === 'ios' ? 'PullToRefreshView' : 'AndroidSwipeRefreshLayout' },
    'topRefresh',
  );
  await phone.see('가입하기');
  await readOn(phone, POSTS);
  // The launch asks for page 1 and the two scrolls for 2 and 3. The refresh asks for page 1 alone,
  // and the next scroll continues with 2, so the list has forgotten that it was already at page 3.
  assert.deepEqual(pagesAsked(phone, POSTS), ['1', '2', '3', '1', '2']);
});

for (const isOn of [true, false]) {
  walk(
    `an endless list of posts ${isOn ? 'hides' : 'shows'} blocked ones if blocking is ${isOn ? 'on' : 'off'}`,
    async (launch) => {
      const phone = await launch({
        link: 'kavrin://forum/101',
        variables: ENDLESS,
        remoteConfig: { block_user_feature: isOn },
        stored: { blockedUsers: '[7]', blockedPosts: '[22]' },
        overrides: [createRoute('main', 'GET', 'v7.2/forums/user-forum/101/contents', twoPages)],
      });
      // Post 12 is by member 8 and is not blocked itself, so it appears in both cases and shows
      // that the first page has loaded. Post 23 does the same for the second page.
      await phone.see('글 12');
      await readOn(phone, 'user-forum/101/contents');
      await phone.see('글 23');
      // Posts 11 and 21 fall under the blocked member 7, and post 22 is blocked by its own id.
      // With blocking on, the expected result is three times false, otherwise three times true.
      assert.deepEqual(
        ['글 11', '글 21', '글 22'].map((title) => phone.shows(title)),
        [!isOn, !isOn, !isOn],
      );
    },
  );
}

walk('if the setting for blocking loads late, blocked posts disappear after going back', async (launch) => {
  // A promise runs its function immediately, so this placeholder is replaced by the real resolver
  // before the app launches.
  let arrive = () => undefined as void;
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  const values = { block_user_feature: { value: true, source: 'remote' } };
  const phone = await launch({
    link: 'kavrin://forum/101',
    variables: ENDLESS,
    stored: { blockedUsers: '[7]' },
    modules: {
      RNFBConfigModule: {
        // The app starts with no remote values at all. The setting for blocking comes with
        // fetchAndActivate, which waits until the test calls arrive.
        setConfigSettings: async () => ({ constants: { values: {} } }),
        fetchAndActivate: async () => {
          await arrival;
          return { result: true, constants: { values } };
        },
      },
    },
    overrides: [createRoute('main', 'GET', 'v7.2/forums/user-forum/101/contents', twoPages)],
  });
  // The post of the blocked member is visible at first, because the setting has not arrived yet.
  // Without this check, the test could pass with a list that never showed the post.
  await phone.see('글 11');
  arrive();
  await phone.openLink('kavrin://consulting/landing');
  await phone.see('구매 상담 신청하기');
  await phone.tap('뒤로 가기');
  // Seeing post 12 first proves that the list is back, so the absence of post 11 can't be due to
  // an empty screen.
  await phone.see('글 12');
  await phone.seeNo('글 11');
});

for (const [kind, variables] of Object.entries({ paged: {}, endless: ENDLESS })) {
  walk(`a late answer to a block removes the posts from the ${kind} list`, async (launch, system) => {
    // The replaced route returns both posts on every request, even after the block. The blocked
    // one can therefore vanish only if the app itself leaves it out.
    const posts = [
      { type: 13, id_contents: 1132, title: '차단할 글', id_user: 3 },
      { type: 13, id_contents: 1149, title: '남는 글', id_user: 8 },
    ];
    const page = { current: 1, total: 1, contents_total: posts.length };
    const phone = await launch({
      variables,
      link: 'kavrin://forum/101',
      member: 'hong@example.com',
      remoteConfig: { block_user_feature: true },
      overrides: [
        createRoute('main', 'GET', 'v7.2/forums/user-forum/101/contents', () =>
          answerWithData(posts, { page }),
        ),
      ],
    });
    await phone.tap('차단할 글');
    await phone.tap('게시글 메뉴');
    await phone.tap('사용자 차단');
    // Replies are held before the confirming tap, so the user is back at the list before the app
    // learns that the block has succeeded.
    const answer = phone.holdReplies('user/block');
    await phone.tap('차단');
    if (system === 'android') await phone.pressBack();
    else await phone.openLink('kavrin://forum/101');
    // The post must still be there while the answer is held. This makes its later disappearance an
    // effect of the answer and not of the return to the list.
    await phone.see('차단할 글');
    answer();
    await phone.see('차단이 완료되었습니다.');
    await phone.seeNo('차단할 글');
    await phone.see('남는 글');
  });
}

walk('the screen of all cafes loads its ad once, and its lists again after going back', async (launch) => {
  const phone = await launch({ link: 'kavrin://community/cafe', member: 'hong@example.com' });
  const counts = () => ['joined/preview', 'hot/preview'].map((path) => phone.requests(path).length);
  // The query names the page that a banner is for, so banners of other pages do not count.
  const ads = () =>
    phone.requests('banner/info').filter(({ query }) => query.get('location_page') === 'cafe');
  await phone.tap({ role: 'button', name: '주말 번개 세단 모임' });
  assert.deepEqual(counts(), [1, 1]);
  await phone.see('활동점수');
  await phone.tap('뒤로 가기');
  // Joining turns the two counts into one string, since two arrays are never equal by ===. Waiting
  // is needed because the requests follow the return to the screen.
  await phone.waitFor(() => counts().join() === '2,2', 'the lists to load again');
  assert.equal(ads().length, 1);
});

walk('a cafe loads correctly while the changes of another cafe are being saved', async (launch) => {
  const phone = await launch({ link: 'kavrin://forum/115', member: 'hong@example.com' });
  await phone.see('활동점수');
  await phone.tap('더보기');
  await phone.tap('수정하기');
  await phone.type('카페 소개', '첫 차를 사고 나서도 모입니다.');
  // The hold starts after cafe 115 and its form have loaded, so it catches the answer to the
  // change and not an answer the form needs.
  const answerChange = phone.holdReplies('forums/115');
  await phone.tap('수정하기');
  const answerCafe = phone.holdReplies('forums/105');
  await phone.openLink('kavrin://forum/105');
  // The change of cafe 115 is answered while cafe 105 is still waiting for its own data. The
  // message about the change must appear, and cafe 105 must then load as usual.
  answerChange();
  await phone.see('카페 정보가 수정되었습니다.');
  answerCafe();
  await phone.see('활동점수');
});

walk('a chosen photo becomes the picture of a cafe', async (launch) => {
  const photos = [{ name: 'cafe.jpg' }];
  const phone = await launch({ link: 'kavrin://forum/115', member: 'hong@example.com', photos });
  await phone.see('활동점수');
  await phone.tap('더보기');
  await phone.tap('수정하기');
  await phone.tap('카페 사진 선택');
  // The upload must have been sent before the user tries to leave.
  await phone.sent('forums/thumbnail');
  await phone.tap('뒤로 가기');
  // A new photo alone counts as an unsaved change, so going back asks first. Cancelling keeps the
  // form and the photo.
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('취소');
  await phone.tap('수정하기');
  await phone.see('카페 정보가 수정되었습니다.');
  // A change contains just the fields that differ. No text was edited, so the id of the picture is
  // the single key.
  assert.deepEqual(Object.keys((await phone.sent('forums/115', 'PATCH')).body as object), ['id_image']);
});

walkOnIos('without permission for photos, the app offers to open the settings', async (launch) => {
  const permissions = { photos: false };
  const phone = await launch({ link: 'kavrin://forum/115', member: 'hong@example.com', permissions });
  await phone.see('활동점수');
  await phone.tap('더보기');
  await phone.tap('수정하기');
  await phone.tap('카페 사진 선택');
  await phone.see('저장공간 접근 권한 요청');
});

walk('a report of a cafe contains the typed text, and opens the home after a link', async (launch) => {
  const phone = await launch({ link: 'kavrin://forum/101', member: 'new@example.com' });
  await phone.tap('더보기');
  await phone.tap('신고하기');
  await phone.type('신고 사유를 입력해주세요', '광고뿐이에요');
  // The typed text has six characters, and the counter must agree.
  await phone.see('6/100자');
  await phone.tap('악성 사용자를 관리 안함');
  await phone.tap('카페 신고하기');
  await phone.see(HOME);
  // The comparison is strict, so any further field in the body would fail the test.
  assert.deepEqual((await phone.sent('forums/101/report')).body, { contents: '광고뿐이에요' });
});

walk('the result of a report is shown after the user has left its screen', async (launch) => {
  const phone = await launch({ link: 'kavrin://forum/101', member: 'new@example.com' });
  await phone.tap('더보기');
  await phone.tap('신고하기');
  await phone.tap('악성 사용자를 관리 안함');
  const answer = phone.holdReplies('forums/101/report');
  await phone.tap('카페 신고하기');
  await phone.tap('뒤로 가기');
  // The report screen must be gone before the answer is released, otherwise the message could come
  // from the open screen.
  await phone.seeNo('카페 신고');
  answer();
  await phone.see('신고되었습니다.');
});

walk('a guest who has closed the login can open it again from the list of joined cafes', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('forum/bookmark-list');
  await phone.see('아이디 찾기');
  // Closing the login leaves the guest on the list of joined cafes, where a button offers the
  // login again.
  await phone.goBack();
  await phone.tap('로그인하기');
  await signIn(phone);
  await phone.see('주말 번개 세단 모임');
});

walk('a cafe opens after another one that does not exist', async (launch) => {
  const phone = await launch({ link: 'kavrin://forum/999999' });
  await phone.see('카페를 불러오지 못했습니다.');
  await phone.openLink('community/cafe');
  await phone.tap('세차하는 사람들');
  await phone.see('활동점수');
});

/**
 * Takes the service's own route for a single cafe, so that the next tests can wrap it and still
 * get real data.
 */
const [showCafe] = cafes.filter(({ method, path }) => method === 'GET' && path === 'v7.1/forums/:id');

for (const [asked, refusesOld] of [
  ['as a guest', false],
  ['in vain', true],
])
  walk(`a cafe that an expired session has loaded ${asked} reloads after the login`, async (launch) => {
    // In the second case the token from the launch is refused with 401, while other requests reach
    // the real route. The reload can thus succeed only with a token that the new login has issued.
    const handle = (request: ServiceRequest) =>
      refusesOld && request.headers.authorization === 'Bearer kavrin-member-1'
        ? refuse(401, '로그인이 필요합니다.')
        : showCafe!.handle(request);
    const overrides = [{ ...showCafe!, handle }];
    const phone = await launch({ member: 'hong@example.com', overrides });
    await phone.see(HOME);
    // The sessions end after the home has loaded and before the cafe opens, so the cafe is first
    // requested with an expired session.
    endSessions(phone.service);
    await phone.openLink('forum/101');
    // A cafe loaded as a guest stays open, and the user gets to the login by trying to join. A
    // refused request leads there without a tap.
    if (!refusesOld) await phone.tap('가입하기');
    await signIn(phone);
    await phone.see('가입완료');
  });

walk('a cafe above another one stays open after the member has logged in again', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://forum/101' });
  await phone.see('활동점수');
  await phone.openLink(`web/${EVENT_PAGE}/News`);
  await (await phone.page()).followLink('http://m.kavrin.localhost:8080/forum/107');
  await phone.see('가입하기');
  endSessions(phone.service);
  await phone.tap('가입하기');
  await signIn(phone);
  await phone.waitFor(() => phone.requests('forums/107', 'GET').length > 1, 'the cafe to load again');
  // Gives an unwanted reload of the lower cafe time to happen, since the next check could
  // otherwise run too early to see it.
  await phone.wait(1000);
  // The path may continue after the id, so the filter keeps requests for the cafe itself. Cafe 101
  // lies below cafe 107 and must not load a second time.
  assert.equal(
    phone.requests('v7.1/forums/101', 'GET').filter(({ url }) => url.pathname.endsWith('101')).length,
    1,
  );
  assert.ok(phone.shows('활동점수'));
});

for (const text of ['', '첫 차를 사고 나서도 모입니다.'])
  walk(`the ${text ? 'changed' : 'unchanged'} form of a cafe stays if another cafe opens`, async (launch) => {
    const phone = await launch({ member: 'hong@example.com', link: 'kavrin://forum/115' });
    await phone.see('활동점수');
    await phone.tap('더보기');
    await phone.tap('수정하기');
    if (text) await phone.type('카페 소개', text);
    await phone.openLink(`web/${EVENT_PAGE}/News`);
    await (await phone.page()).followLink('http://m.kavrin.localhost:8080/forum/107');
    // A changed form asks before it gives way to the linked cafe, and cancelling keeps the typed
    // text. An unchanged form lets the cafe open and must still work after a trip to the
    // background and two steps back.
    if (text) {
      await phone.see('입력하신 내용이 삭제됩니다.');
      await phone.tap('취소');
    } else {
      await phone.see('가입하기');
      await phone.goToBackground();
      await phone.comeToFront();
      await phone.tap('뒤로 가기');
      await phone.see('News');
      await phone.tap('뒤로 가기');
      await phone.type('카페 소개', '새 소개');
    }
    await phone.tap('수정하기');
    await phone.see('카페 정보가 수정되었습니다.');
    const change = await phone.sent('forums/115', 'PATCH');
    // Either way the body has the description alone, either as typed before the link or as typed
    // after coming back.
    assert.deepEqual(change.body, { description: text || '새 소개' });
    await phone.see('활동점수');
  });

walk('going back from a post in a cafe leads to the cafe, and then to the previous post', async (launch) => {
  const phone = await launch({ link: 'kavrin://community/13/1132' });
  await phone.see(/^전기차 충전 예절/);
  await phone.openLink('forum/101');
  await phone.tap('셀프 세차장 동전 500원짜리만 되는 곳 주의');
  await phone.see('달리는두부');
  for (const sign of ['활동점수', /^전기차 충전 예절/]) {
    await phone.tap('뒤로 가기');
    await phone.see(sign);
  }
});

walk(
  'going back from a post leads through the search in the cafe, the cafe, and the search for cafes',
  async (launch) => {
    const phone = await launch({ link: 'kavrin://community/cafe' });
    const search = async (place: string, text: string) => {
      await phone.type(place, text);
      // Typing does not start the search. This event stands for the submit key of the keyboard.
      await phone.fire(place, 'topSubmitEditing', { text });
    };
    await phone.tap('검색');
    await search('카페 검색', '세차');
    await phone.tap(/^세차하는 사람들/);
    await phone.tap('카페에서 검색');
    await search('카페 내 게시글 검색', '동전');
    await phone.tap(/^셀프 세차장 동전/);
    await phone.see('달리는두부');

    // The store has room for one search only. The search in another cafe must not change this one.
    await phone.tapPush({ deeplink: 'kavrin://forum/103' });
    await phone.tap('카페에서 검색');
    await search('카페 내 게시글 검색', '없는 글');
    await phone.see('검색 결과가 없습니다');
    // The first step leaves the empty search in cafe 103 for that cafe, and the second returns to
    // the post that was open when the push came. The third must show the results for the first
    // keyword again, followed by its cafe, the search for cafes, and the list.
    const way = [
      '활동점수',
      '달리는두부',
      /^셀프 세차장 동전/,
      '활동점수',
      /^세차하는 사람들/,
      '카페 인기순',
    ];
    for (const sign of way) {
      await phone.goBack();
      await phone.see(sign);
    }
  },
);
