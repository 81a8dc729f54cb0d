import { Resvg } from '@resvg/resvg-js';

import { addressOf, isImage, loadPicture, type Picture } from './images';
import { Painter } from './painter';
import { tag } from './svg';
import type { Phone } from '../driver/phone';
import { flatten, getReactProps, type View } from '../fakes/views';
import { FONT_FILES } from '../layout/font';
import { IDENTITY } from '../layout/geometry';

type OnLoad = ((event: object) => void) | undefined;

/** Milliseconds in which a loaded picture fades in. */
const FADE_TIME = 400;

/**
 * Loads the pictures of all image views, and tells the app about each. The simulated phone doesn't load pictures itself, since
 * most tests don't need them. The app may show further images after that, so this repeats until there are no new ones.
 */
async function loadPictures(phone: Phone): Promise<Map<string, Picture | undefined>> {
  const pictures = new Map<string, Picture | undefined>();
  /** The address that was last loaded for each view, by the view's tag. */
  const loadedAddresses = new Map<number, string | undefined>();
  const needsLoading = (view: View) =>
    isImage(view) && (!loadedAddresses.has(view.tag) || loadedAddresses.get(view.tag) !== addressOf(view));
  const findNewImages = () =>
    flatten(phone.renderer.roots)
      .map(({ view }) => view)
      .filter(needsLoading);
  for (let views = findNewImages(); views.length > 0; views = findNewImages()) {
    for (const view of views) {
      const address = addressOf(view);
      loadedAddresses.set(view.tag, address);
      const picture = address ? await loadPicture(address, phone) : undefined;
      if (address) pictures.set(address, picture);
      // The view may have got another picture meanwhile.
      if (picture && address === addressOf(view)) callOnLoad(view, picture);
    }
    await phone.wait(FADE_TIME);
  }
  return pictures;
}

/** Calls the functions that the app has set for when the picture of a view has loaded. */
function callOnLoad(view: View, { width, height }: Picture): void {
  const { onLoad, onLoadEnd } = getReactProps(view) as Record<string, OnLoad>;
  const nativeEvent = { source: { width, height } };
  onLoad?.({ nativeEvent });
  onLoadEnd?.({ nativeEvent });
}

/** Returns a PNG of the phone's screen. Blue marks stand for the bars of the system, and a grey area for the keyboard. */
export async function photograph(phone: Phone): Promise<Buffer> {
  const pictures = await loadPictures(phone);
  const { renderer, device } = phone;
  const { width, height, scale } = device.screen;
  const painter = new Painter(renderer, device.system, pictures);
  const root = renderer.layout.update(renderer.roots);
  const wholeScreen = { x: 0, y: 0, width, height };
  const bar = { fill: '#06f', opacity: 0.35 };
  const svg = tag(
    'svg',
    { xmlns: 'http://www.w3.org/2000/svg', width, height },
    painter.paintInside(root, {}, wholeScreen, IDENTITY),
    tag('rect', { y: Math.min(renderer.keyboard.top, height), width, height, fill: '#d1d4da' }),
    tag('rect', { ...bar, x: 24, y: device.insets.top / 2 - 5, width: 40, height: 10, rx: 5 }),
    ...(device.system === 'ios' ? [0.5] : [0.25, 0.5, 0.75]).map((share) =>
      tag('rect', { ...bar, x: share * width - 40, y: height - 13, width: 80, height: 5, rx: 2.5 }),
    ),
  );
  const font = { fontFiles: FONT_FILES, loadSystemFonts: false, defaultFontFamily: 'Spoqa Han Sans Neo' };
  return new Resvg(svg, { font, background: '#fff', fitTo: { mode: 'zoom', value: scale } }).render().asPng();
}
