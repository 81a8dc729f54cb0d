export type Size = { width: number; height: number };
export type Point = { x: number; y: number };
/**
 * How a picture is zoomed and moved in its frame. With a `scale` of 1, the whole picture just fits into the frame. `x`
 * and `y` are the distance of the picture's centre from the frame's centre.
 */
export type Zoom = Point & { scale: number };

export const NOT_ZOOMED: Zoom = { scale: 1, x: 0, y: 0 };
const MAX_SCALE = 5;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/** Returns the largest size at which the whole picture fits into the frame. */
export function fitInto(frame: Size, picture: Size): Size {
  const ratio = Math.min(frame.width / picture.width, frame.height / picture.height);
  return { width: picture.width * ratio, height: picture.height * ratio };
}

/**
 * Zooms by `factor`, and moves the picture together with the fingers. The detail at `pointBefore` moves to
 * `pointAfter`. Both points are measured from the centre of the frame.
 */
export function zoomAround(
  zoom: Zoom,
  factor: number,
  pointBefore: Point,
  pointAfter: Point = pointBefore,
): Zoom {
  const scale = clamp(zoom.scale * factor, 1, MAX_SCALE);
  const growth = scale / zoom.scale;
  // The distance between this detail and the centre of the picture grows by the same factor as the scale.
  const x = pointAfter.x - growth * (pointBefore.x - zoom.x);
  const y = pointAfter.y - growth * (pointBefore.y - zoom.y);
  return { scale, x, y };
}

/** Limits how far a zoomed picture can be moved, so that there is no empty space at the edges of the frame. */
export function limitOffset(zoom: Zoom, frame: Size, fittedSize: Size): Zoom {
  // A picture that is narrower or lower than the frame stays in the middle: its maximum is 0.
  const getMaxOffset = (fittedLength: number, frameLength: number) =>
    Math.max(0, (fittedLength * zoom.scale - frameLength) / 2);
  const maxX = getMaxOffset(fittedSize.width, frame.width);
  const maxY = getMaxOffset(fittedSize.height, frame.height);
  return { scale: zoom.scale, x: clamp(zoom.x, -maxX, maxX), y: clamp(zoom.y, -maxY, maxY) };
}
