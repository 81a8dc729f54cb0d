import assert from 'node:assert/strict';

import { walk } from './driver/walk';
import { flatten, isScrollView } from './fakes/views';

walk('the home makes room for its popular cars', async (launch) => {
  const phone = await launch({ link: 'kavrin://home', member: 'hong@example.com' });
  for (const name of ['현대 그랜저 24년식', '기아 스포티지 24년식']) {
    const car = await phone.see(name);
    const { ancestors } = flatten(phone.findAll({}).slice(0, 1)).find(({ view }) => view === car)!;
    const page = ancestors.findLastIndex((view) => isScrollView(view) && view.props.flexDirection !== 'row');
    // What is out of the flow, as the pages of the system's pager are, gives the page no height.
    assert.ok(page >= 0 && ancestors.slice(page).every(({ props }) => props.position !== 'absolute'), name);
  }
});

walk('an unfolded phone shows the whole page of the chosen tab', async (launch) => {
  const phone = await launch({ link: 'kavrin://home' });
  await phone.tap('SUV');
  const readPlace = async () =>
    phone.renderer.host.getBoundingClientRect(await phone.see('현대 싼타페 24년식'))[0];
  const place = await readPlace();
  await phone.resize(700);
  assert.equal(await readPlace(), place);
});
