import { Resvg } from '@resvg/resvg-js';

import { addressOf, isImage, loadPicture, type Picture } from './images';
import { Painter } from './painter';
import { tag } from './svg';
import type { Phone } from '../driver/phone';
import { flatten, reactPropsOf, type View } from '../fakes/views';
import { FONT_FILES } from '../layout/font';
import { IDENTITY } from '../layout/geometry';

type OnLoad = ((event: object) => void) | undefined;

/** Milliseconds in which a picture that has come fades in. */
const FADE = 400;

/** The phone run loads no pictures by itself, and some views wait for theirs. */
async function loadPictures(phone: Phone): Promise<Map<string, Picture | undefined>> {
  const pictures = new Map<string, Picture | undefined>();
  // A view can get another picture while its first one loads.
  const told = new Map<number, string | undefined>();
  const isNew = (view: View) =>
    isImage(view) && (!told.has(view.tag) || told.get(view.tag) !== addressOf(view));
  const findNew = () => flatten(phone.renderer.roots).flatMap(({ view }) => (isNew(view) ? [view] : []));
  for (let views = findNew(); views.length > 0; views = findNew()) {
    for (const view of views) {
      const address = addressOf(view);
      told.set(view.tag, address);
      const picture = address ? await loadPicture(address, phone) : undefined;
      if (address) pictures.set(address, picture);
      if (picture && address === addressOf(view)) tellLoaded(view, picture);
    }
    await phone.wait(FADE);
  }
  return pictures;
}

function tellLoaded(view: View, { width, height }: Picture): void {
  const { onLoad, onLoadEnd } = reactPropsOf(view) as Record<string, OnLoad>;
  const nativeEvent = { source: { width, height } };
  onLoad?.({ nativeEvent });
  onLoadEnd?.({ nativeEvent });
}

/** A PNG of what the phone shows. The bars of the system are blue. */
export async function photograph(phone: Phone): Promise<Buffer> {
  const pictures = await loadPictures(phone);
  const { renderer, device } = phone;
  const { width, height, scale } = device.screen;
  const painter = new Painter(renderer, device.system, pictures);
  const root = renderer.layout.update(renderer.roots);
  const whole = { x: 0, y: 0, width, height };
  const bar = { fill: '#06f', opacity: 0.35 };
  const svg = tag(
    'svg',
    { xmlns: 'http://www.w3.org/2000/svg', width, height },
    painter.paintInside(root, {}, whole, IDENTITY),
    tag('rect', { y: Math.min(renderer.keyboard.top, height), width, height, fill: '#d1d4da' }),
    tag('rect', { ...bar, x: 24, y: device.insets.top / 2 - 5, width: 40, height: 10, rx: 5 }),
    ...(device.system === 'ios' ? [0.5] : [0.25, 0.5, 0.75]).map((share) =>
      tag('rect', { ...bar, x: share * width - 40, y: height - 13, width: 80, height: 5, rx: 2.5 }),
    ),
  );
  const font = { fontFiles: FONT_FILES, loadSystemFonts: false, defaultFontFamily: 'Spoqa Han Sans Neo' };
  return new Resvg(svg, { font, background: '#fff', fitTo: { mode: 'zoom', value: scale } }).render().asPng();
}
