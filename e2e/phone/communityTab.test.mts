/*
 * Checks the community tab, whose front page is a web page inside the app, along with the native
 * search and the form for a new post. The tests follow what passes between the two sides: cookies
 * go to the page with its request, and messages from the page open native screens.
 */
import assert from 'node:assert/strict';

import { HOME, walk, walkOnAndroid } from './driver/walk';

const TAB = { role: 'tab', name: '커뮤니티' };

walk('the front page gets the session and the data of the device as cookies', async (launch, system) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.tap(TAB);
  const { headers } = await phone.sent('/new-community/all');
  // The anchors fix the order and the full set of cookies. The lookahead rejects a device id of
  // null, whereas deviceCode must be exactly null here.
  const cookies = `^token=kavrin-member-1; orvikDeviceId=(?!null)\\S+; deviceCode=null; appVersion=[\\d.]+; os=${system}; orvikVariable=\\{"detail":.+\\}; platformVersion=[\\d.]+;$`;
  assert.match(headers.cookie ?? '', new RegExp(cookies));
  await phone.seeNo('불러오는 중');
});

walkOnAndroid('the back key only goes back inside the front page while that is focused', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.tap(TAB);
  const page = await phone.page();
  await page.followLink('/new-community/hot');
  // This message makes the app open a native screen above the web page. The first back key closes
  // that screen, the second goes back inside the page, and the third leaves the tab.
  await page.post({ target: 'navigate', navTo: 'Notice', navParams: { forumId: 1 } });
  await phone.see('카브린 공지');

  await phone.pressBack();
  await phone.seeNo('카브린 공지');
  assert.match(page.url(), /hot$/);

  await phone.pressBack();
  assert.equal(page.url(), page.source.url);
  await phone.pressBack();
  await phone.see(HOME);
});

walk('the search of the community finds a post, and remembers the keyword', async (launch) => {
  const phone = await launch({ link: 'kavrin://community/topic/hot' });
  await phone.tap('검색');
  await phone.type('커뮤니티 내 게시글 검색', '첫 차가 뭐였');
  await phone.fire('커뮤니티 내 게시글 검색', 'topSubmitEditing', { text: '첫 차가 뭐였' });
  await phone.see('다들 첫 차가 뭐였나요?');
  await phone.fire('커뮤니티 내 게시글 검색', 'topFocus');
  await phone.see('최근 검색어');
});

walk("the community's front page loads again after the system has ended its process", async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.tap(TAB);
  await phone.goToBackground();
  await (await phone.page()).endProcess();
  await phone.comeToFront();
  assert.match((await phone.page()).url(), /\/new-community\/all$/);
  const loads = phone.requests('/new-community/all');
  // One load is from opening the tab, the other from the return after the process ended. The
  // second must carry the same cookies.
  assert.equal(loads.length, 2);
  assert.equal(loads[1]!.headers.cookie, loads[0]!.headers.cookie);
});

walk('the navigation bar of the system does not cover the last topic for a new post', async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.tap(TAB);
  await phone.tap('글쓰기');
  // A tap needs a part of the view that no system bar covers, so this step fails if the topic lies
  // under the navigation bar.
  await phone.tap('고객 불편 접수');
  await phone.see('고객센터');
});
