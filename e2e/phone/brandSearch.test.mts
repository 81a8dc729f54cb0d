/*
 * Searches and filters the list of models, and picks a region for the electric prices, waiting
 * after each change for the rows or texts that should appear or vanish.
 */
import { walk } from './driver/walk';

walk('the search for a model opens its row, and the filters of the list can be reset', async (launch) => {
  const phone = await launch({ link: 'kavrin://search' });
  await phone.see('VIP온');
  await phone.tap({ role: 'button', name: '검색' });
  await phone.type('모델 검색', '그랜저');
  await phone.tap('현대 그랜저 24년식');
  await phone.see('2.5 익스클루시브');

  await phone.tap('차종');
  await phone.tap({ role: 'checkbox', name: 'SUV' });
  await phone.tap('확인');
  await phone.seeNo('2.5 익스클루시브');
  await phone.tap('필터 초기화');
  await phone.wait(2100);
  await phone.see('아반떼 24년식');
  // The reset brings the other models back, but the row that the search had opened stays closed.
  await phone.seeNo('2.5 익스클루시브');
});

walk('the electric prices load while the picker of the region is closing', async (launch) => {
  const phone = await launch({ link: 'kavrin://brand/electric/전기차/EV' });
  await phone.tap(/^서울/);
  await phone.tap('경기');
  await phone.tap('수원시');
  await phone.see('경기 수원시');
  await phone.seeNo('불러오는 중');
});
