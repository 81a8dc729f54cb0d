import { HOME, walk } from './driver/walk';

/** In a browser these two buttons offer the app instead. */
walk("the home's key and a car's row open the calculator for their car, and lead back", async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.tap(HOME);
  for (const row of ['기아', 'K5', /^2024/, /노블레스/]) await phone.tap(row);
  await phone.see('견적 계산기');
  await phone.see(/K5/);
  await phone.tap('뒤로 가기');
  await phone.see(HOME);

  await phone.tap({ role: 'button', name: '견적 계산' }, { index: 0 });
  await phone.see('견적 계산기');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});
