import { mkdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { dirname } from 'node:path';

import { Resvg } from '@resvg/resvg-js';
import sharp from 'sharp';

/** The SVG files in `art/app/` that the app contains as PNG files, each with its width on the screen in points. */
const ILLUSTRATIONS: Record<string, number> = {
  'Brand/logo': 196,
  'Brand/placeholder': 324,
  'Hotkey/check_car_price': 215,
  'Hotkey/estimate_calculate': 215,
  'Hotkey/consulting': 215,
  'Hotkey/auto_cashback': 215,
  'Hotkey/special_brand': 63,
  'Hotkey/quick_rent_lease': 63,
  'Hotkey/sell_my_car': 63,
  'Hotkey/corp_car_new': 63,
  'Hotkey/car_comparison': 63,
  'Hotkey/special_car': 63,
  'Hotkey/electronic_car': 63,
  'Hotkey/non_used_audi': 63,
  'Hotkey/sell_my_car_banner': 180,
  'Error/error_system': 300,
  'Error/error_timeout': 300,
  'Error/error_server': 300,
  'Car/sedan': 99,
  'Car/sedan_opacity': 99,
  'Car/sedan_door': 28,
  'CarType/compact': 87,
  'CarType/sedan': 87,
  'CarType/suv': 87,
  'CarType/wagon': 87,
  'CarType/hatchback': 87,
  'CarType/minivan': 87,
  'CarType/cargovan': 87,
  'CarType/truck': 87,
  'CarType/coupe': 87,
  'CarType/convertible': 87,
  'Estimate/empty_box': 60,
  'Estimate/hyundai_capital_banner': 375,
  'Estimate/my_car_price_owner_guide': 335,
  'RelatedPost/no_owner_review': 220,
  'RelatedPost/no_purchasing_question': 220,
  'RelatedPost/no_short_review': 220,
  'RelatedPost/no_car_issue': 220,
  'Bookmark/no_bookmark': 375,
  'Account/no_linked_account': 120,
  'Cafe/cafe_default': 80,
  'Cafe/cafe_closed': 80,
  'Point/point_mypage': 24,
  'ConsultingLanding/red_coin_ani': 37,
  'ConsultingLanding/red_coin_ani_frames': 444,
};

/**
 * The pictures that Android, iOS and browsers show for the app itself, such as its icon. Each PNG file has the SVG file
 * in `art/app/` from which it is drawn, and its width in pixels.
 */
const APP_PICTURES: Record<string, [drawing: string, width: number]> = {
  'src/Assets/App/icon.png': ['Brand/app_icon', 1024],
  'src/Assets/App/adaptive-foreground.png': ['Brand/app_icon_foreground', 1024],
  'src/Assets/App/adaptive-background.png': ['Brand/app_icon_background', 1024],
  'src/Assets/App/splash.png': ['Brand/logo', 784],
  'public/app-icon.png': ['Brand/app_icon', 512],
  'public/favicon.png': ['Brand/app_icon', 96],
};

const OUTPUT = 'src/Assets/Images';
const SCALE_SUFFIXES = ['', '@2x', '@3x'];

/** `palette` reduces the number of colours, which makes the file much smaller. */
type PngOptions = { palette: boolean };

/** Draws an SVG file of `art/app/` into a PNG file. Returns the size of the PNG file in bytes. */
async function drawPng(
  drawing: string,
  width: number,
  output: string,
  { palette }: PngOptions,
): Promise<number> {
  const svg = readFileSync(`art/app/${drawing}.svg`);
  const picture = new Resvg(svg, { fitTo: { mode: 'width', value: width } }).render().asPng();
  mkdirSync(dirname(output), { recursive: true });
  await sharp(picture)
    .png(palette ? { palette, quality: 90, effort: 10 } : { compressionLevel: 9 })
    .toFile(output);
  return statSync(output).size;
}

/**
 * Writes all illustrations as PNG files, since React Native can't show SVG files as images. Each has three files, for
 * screens with one, two or three pixels for each point.
 */
export async function writeIllustrations(): Promise<void> {
  rmSync(OUTPUT, { recursive: true, force: true });
  const illustrations = Object.entries(ILLUSTRATIONS).flatMap(([drawing, width]) =>
    SCALE_SUFFIXES.map((suffix, index) => {
      const scale = index + 1;
      return drawPng(drawing, width * scale, `${OUTPUT}/${drawing}${suffix}.png`, { palette: true });
    }),
  );
  const appPictures = Object.entries(APP_PICTURES).map(([output, [drawing, width]]) =>
    drawPng(drawing, width, output, { palette: false }),
  );
  const sizes = await Promise.all([...illustrations, ...appPictures]);
  const total = sizes.reduce((sum, size) => sum + size, 0);
  console.log(`${sizes.length} pictures, ${Math.round(total / 1024)} KB`);
}
