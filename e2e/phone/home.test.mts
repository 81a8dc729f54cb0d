/*
 * Checks two things about scrolling on the start screens: that the page's scroll view really
 * contains the popular cars, and that a carousel stays on a whole page when the screen gets wider.
 */
import assert from 'node:assert/strict';

import { walk } from './driver/walk';
import { flatten, isScrollView } from './fakes/views';

walk('the home is high enough for its popular cars', async (launch) => {
  const phone = await launch({ link: 'kavrin://home', member: 'hong@example.com' });
  for (const name of ['현대 그랜저 24년식', '기아 스포티지 24년식']) {
    const car = await phone.see(name);
    const { ancestors } = flatten(phone.findAll({}).slice(0, 1)).find(({ view }) => view === car)!;
    // Takes the innermost scroll view around the car that isn't a horizontal row. The result is -1
    // if there is none, hence the check for page >= 0 below.
    const page = ancestors.findLastIndex((view) => isScrollView(view) && view.props.flexDirection !== 'row');
    // A view with an absolute position doesn't make the page higher. The pages of the system's pager have one.
    assert.ok(page >= 0 && ancestors.slice(page).every(({ props }) => props.position !== 'absolute'), name);
  }
});

for (const link of ['home', 'community/cafe', 'login']) {
  walk(`after unfolding the phone, the carousel in "${link}" still shows a whole page`, async (launch) => {
    const phone = await launch({ link: `kavrin://${link}` });
    const { layout, scrolling } = phone.renderer;
    const findRow = () =>
      flatten(phone.renderer.roots).find(({ view }) => view.props.pagingEnabled || view.props.snapToInterval)
        ?.view;
    const row = await phone.waitFor(findRow);
    scrolling.drag(row, { x: layout.frameOf(row).width });
    // The drag has moved the row by its old width. After the resize, the offset must equal the new
    // width, or parts of two pages would show.
    await phone.resize(700);
    assert.equal(scrolling.offsetOf(row).x, layout.frameOf(row).width);
  });
}
