export type Size = { width: number; height: number };
export type Point = { x: number; y: number };
/** How much larger than its fitted size a picture is shown, and how far its centre is moved. */
export type Zoom = Point & { scale: number };

export const NOT_ZOOMED: Zoom = { scale: 1, x: 0, y: 0 };
const LARGEST = 5;

const clamp = (value: number, low: number, high: number) => Math.min(Math.max(value, low), high);

/** The largest size at which the whole picture is inside the frame. */
export function fitInto(frame: Size, picture: Size): Size {
  const ratio = Math.min(frame.width / picture.width, frame.height / picture.height);
  return { width: picture.width * ratio, height: picture.height * ratio };
}

/** Zooms by a factor so that the point under the fingers follows them. Points count from the frame's centre. */
export function zoomAround(zoom: Zoom, factor: number, from: Point, to: Point = from): Zoom {
  const scale = clamp(zoom.scale * factor, 1, LARGEST);
  const growth = scale / zoom.scale;
  return { scale, x: to.x - growth * (from.x - zoom.x), y: to.y - growth * (from.y - zoom.y) };
}

/** Keeps the edges of the picture out of the frame, and a picture smaller than the frame in its middle. */
export function keepInside(zoom: Zoom, frame: Size, fitted: Size): Zoom {
  const reach = (length: number, room: number) => Math.max(0, (length * zoom.scale - room) / 2);
  const reachX = reach(fitted.width, frame.width);
  const reachY = reach(fitted.height, frame.height);
  return { scale: zoom.scale, x: clamp(zoom.x, -reachX, reachX), y: clamp(zoom.y, -reachY, reachY) };
}
