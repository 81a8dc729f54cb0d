import { walk } from './driver/walk';

walk(
  "a name leads to its model's open row, whose filters are reset with a turn of the arrow",
  async (launch) => {
    const phone = await launch({ link: 'kavrin://search' });
    await phone.see('VIP온');
    await phone.tap({ role: 'button', name: '검색' });
    await phone.type('모델 검색', '그랜저');
    await phone.tap('현대 그랜저 24년식');
    await phone.see('2.5 프리미엄');

    await phone.tap('차종');
    await phone.tap({ role: 'checkbox', name: 'SUV' });
    await phone.tap('확인');
    await phone.seeNo('2.5 프리미엄');
    await phone.tap('필터 되돌리기');
    await phone.wait(2100);
    await phone.see('아반떼 24년식');
    await phone.seeNo('2.5 프리미엄');
  },
);
