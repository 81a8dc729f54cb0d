/** The `viewBox` of the logo, whose SVG content is `LOGO_BODY`. */
export const LOGO_BOX = '0 0 264 98';
/**
 * The colours are fixed in the paths, so a `color` on the `svg` element has no effect. The stroke
 * width is scaled with its group: 14 × 0.605 is about 8.5 units of the `viewBox`.
 */
export const LOGO_BODY =
  '<g transform="translate(4 9)"><path fill="#ef3333" d="M10 15A5 5 0 0 1 15 10H25A5 5 0 0 1 30 15V40.82L57.92 12.9A10 10 0 0 1 64.92 10H79.42A4.6 4.6 0 0 1 82.67 17.85L50.26 50.26A26.5 26.5 0 0 0 42.5 69V81A5 5 0 0 1 37.5 86H15A5 5 0 0 1 10 81ZM52 69A17 17 0 1 1 86 69A17 17 0 1 1 52 69Z" transform="translate(-8 -8)"/><g fill="none" stroke="#181818" stroke-width="14" stroke-linejoin="round" transform="translate(94 17) scale(.605)"><path d="M7 17H45V45C45 67 32 84 10 92M10 48H44M69 7V93M69 47H88M110 7V56H164V7M110 32H164M99 86H175M193 13.500H231V33.500H195V53.500H236M260 7V64M204 68V87H264"/></g></g>';
