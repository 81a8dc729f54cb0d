/*
 * Tests the test tools themselves: the simulated layout, the search for layout faults, the choice
 * of the view under a finger, and native animations. No app runs here. The helpers build native
 * view trees by hand, and show draws them with a fresh renderer and a clock of its own. The tables
 * of cases then look for faults or touch a point, while the last test drives an animation step by
 * step.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { Finger } from './driver/finger';
import { findLayoutFaults } from './driver/layoutFaults';
import { Clock } from './fakes/clock';
import { INSETS, SCREEN, type Device, type System } from './fakes/device';
import { Renderer } from './fakes/renderer';
import type { Props, View } from './fakes/views';

const FILL = { position: 'absolute', top: 0, left: 0, right: 0, bottom: 0 };
const SOLID = { backgroundColor: 0xffffffff };

/**
 * Every view needs a tag of its own, because animations find their view by its tag.
 */
let lastTag = 0;

/** Creates a native view as React does. Its name is not a prop, since props can change the layout. */
function make(name: string, props: Props, children: View[] = [], type = 'RCTView'): View {
  lastTag += 1;
  return { tag: lastTag, type, props, children, fiber: { name, memoizedProps: props } };
}

/**
 * The words serve twice: as the name of the view and as the content of the raw text inside it.
 */
const text = (words: string, props: Props = {}) =>
  make(words, props, [make('', { text: words }, [], 'RCTRawText')], 'RCTText');

/**
 * The rows are wrapped in a content view of their own, which can become higher than the visible
 * part of the list.
 */
const list = (props: Props, rows: View[]) =>
  make('', props, [make('', {}, rows, 'RCTScrollContentView')], 'RCTScrollView');

function show(views: View[], system: System = 'ios', insets = INSETS[system]) {
  const device = { system, screen: SCREEN, insets, clock: new Clock(0), fail: assert.fail };
  const renderer = new Renderer(device as unknown as Device, () => undefined);
  renderer.host.completeRoot(1, views);
  // The layout is calculated after the views have become the root, and before a test measures or
  // touches anything.
  renderer.layout.update(views);
  return { renderer, faults: () => findLayoutFaults(renderer, device as unknown as Device) };
}

const LONG = '전기차 충전 예절, 이것만 지키면 싸울 일이 없다';

// Each expected fault is the end of a message, and undefined means that none may be found. For
// example, the text with a margin of 370 and a width of 60 would end at 430, beyond the right
// edge. The long text needs two lines of 18 points, so a box of 18 lacks another 18.
for (const [name, tree, fault] of [
  [
    'a text in a box that has no height',
    make('', { height: 0, overflow: 'hidden' }, [text('쏘렌토')]),
    'a RCTView without size hides "쏘렌토"',
  ],
  ['a text without height', text('쏘렌토', { height: 0 }), '"쏘렌토" has no size'],
  [
    'two lines in a box for one line',
    text(LONG, { width: 200, height: 18 }),
    'needs 18 more points of height',
  ],
  [
    'a text beside the screen',
    text('쏘렌토', { marginLeft: 370, width: 60 }),
    '"쏘렌토" runs off the screen',
  ],
  [
    'an icon beside the screen',
    make('', { top: 100, left: 370, width: 44, height: 44, onClick: true, accessibilityLabel: '검색' }),
    '"검색" runs off the screen',
  ],
  [
    'a button on the home indicator',
    make('', { ...FILL, top: 810, onClick: true }, [text('다음')]),
    '"다음" lies under a bar of the system',
  ],
  [
    'the last button of a list that ends there',
    list(FILL, [make('', { marginTop: 1000, height: 50, onClick: true }, [text('다음')])]),
    '"다음" lies under a bar of the system',
  ],
  [
    'a button under a system bar that scrolling uncovers',
    list({ ...FILL, bottom: 34 }, [make('', { marginTop: 790, height: 50, onClick: true }, [text('다음')])]),
    undefined,
  ],
  ['a text that is meant to be shortened', text(LONG, { width: 200, numberOfLines: 1 }), undefined],
  [
    'a text that is only visible after scrolling',
    list({ height: 300 }, [text('쏘렌토', { marginTop: 900 })]),
    undefined,
  ],
] as const) {
  test(`${fault ? 'a fault' : 'no fault'}: ${name}`, () => {
    const [found = '', ...more] = show([make('', { flex: 1 }, [tree])]).faults();
    // Every string ends with an empty one, so the first condition proves nothing where no fault is
    // expected. The second one covers that case: found must then be empty too.
    assert.ok(found.endsWith(fault ?? '') && Boolean(found) === Boolean(fault), found);
    // A single mistake must be reported once, not again for a parent or child.
    assert.deepEqual(more, []);
  });
}

/**
 * button and cover both fill their parent and differ in name, which tells the test which of them
 * was hit.
 */
const button = (props: Props = {}) => make('button', { ...FILL, ...SOLID, ...props });
const cover = (props: Props = {}) => make('cover', { ...FILL, ...SOLID, ...props });

// Views later in the list are drawn above earlier ones. Where a case uses a height of 50, it
// relies on the touch being at y = 422: the small or clipped part ends far above it, so the touch
// must reach the button.
for (const [name, views, hit] of [
  ['the last of several views is on top', [button(), cover()], 'cover'],
  ['a view with a higher zIndex is on top of later views', [button({ zIndex: 1 }), cover()], 'button'],
  [
    'a zIndex also applies outside a parent view without a native view',
    [make('', FILL, [button({ zIndex: 1 })]), cover()],
    'button',
  ],
  ['a view without a native view gets no touch', [button(), make('cover', FILL)], 'button'],
  ['a view with pointerEvents "none" gets no touch', [button(), cover({ pointerEvents: 'none' })], 'button'],
  [
    'a view with pointerEvents "box-none" only lets its content get a touch',
    [
      button(),
      make('cover', { ...FILL, ...SOLID, pointerEvents: 'box-none' }, [
        make('inside', { ...SOLID, height: 50 }),
      ]),
    ],
    'button',
  ],
  [
    'the content of a view with pointerEvents "box-only" gets no touch',
    [make('button', { ...FILL, pointerEvents: 'box-only' }, [cover()])],
    'button',
  ],
  ['a view that is not displayed covers nothing', [button(), cover({ display: 'none' })], 'button'],
  [
    'a view that a transform has moved away covers nothing',
    [button(), cover({ transform: [{ translateY: 844 }] })],
    'button',
  ],
  [
    'the cut-off part of a view covers nothing',
    [button(), make('', { height: 50, overflow: 'hidden' }, [make('cover', { ...SOLID, height: 800 })])],
    'button',
  ],
] as const) {
  test(`a touch: ${name}`, () => {
    const { renderer } = show([make('', { flex: 1 }, [...views])]);
    const found = renderer.viewAt({ x: 195, y: 422 });
    assert.equal((found?.fiber as { name: string }).name, hit);
  });
}

/**
 * The strip for gestures is 24 points high. The view in the cases below has a height of 20, so it
 * lies completely inside the strip and must be reachable all the same.
 */
const GESTURES = { ...INSETS.android, bottom: 24 };

for (const [name, system, insets, place, isReached] of [
  ["Android's three buttons take", 'android', INSETS.android, { bottom: 0 }, false],
  ["Android's gestures let through", 'android', GESTURES, { bottom: 0 }, true],
  ['a home indicator lets through', 'ios', INSETS.ios, { bottom: 0 }, true],
  ['a status bar takes', 'ios', INSETS.ios, { top: 0 }, false],
] as const) {
  test(`${name} a tap`, () => {
    const view = make('', {
      position: 'absolute',
      ...place,
      width: 100,
      height: 20,
      ...SOLID,
      onClick: true,
    });
    const { renderer } = show([view], system, insets);
    // aim returns nothing usable if no part of the view can be tapped, so its result is compared
    // as a yes or no.
    assert.equal(Boolean(new Finger(renderer).aim({ view, ancestors: [] })), isReached);
  });
}

test('a native animation moves a view on the screen, but not in the measurements of the app', () => {
  const sheet = cover();
  const { renderer } = show([make('', { flex: 1 }, [button(), sheet])]);
  const { methods } = renderer.animated;
  // The nodes form a chain: value 1 feeds transform 2, style 3 uses the transform, and props 4 use
  // the style. Only the last one is connected to the view, by its tag.
  methods.createAnimatedNode(1, { type: 'value', value: 844 });
  methods.createAnimatedNode(2, {
    type: 'transform',
    transforms: [{ type: 'animated', property: 'translateY', nodeTag: 1 }],
  });
  methods.createAnimatedNode(3, { type: 'style', style: { transform: 2 } });
  methods.createAnimatedNode(4, { type: 'props', props: { style: 3 } });
  methods.connectAnimatedNodeToView(4, sheet.tag);
  const hit = () => (renderer.viewAt({ x: 195, y: 422 })?.fiber as { name: string }).name;
  // The value 844 moves the sheet down, away from the touched point, so the button below is hit.
  // The host still reports a y of 0, as the animation doesn't change the measured layout.
  assert.equal(hit(), 'button');
  assert.equal(renderer.host.getBoundingClientRect(sheet)[1], 0);
  // Changing the first node must reach the view through the whole chain, without a new layout.
  methods.setAnimatedNodeValue(1, 0);
  assert.equal(hit(), 'cover');
});
