import { useEffect, useRef, useState } from 'react';
import { Animated, type GestureResponderEvent } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { limitOffset, NOT_ZOOMED, zoomAround, type Point, type Size, type Zoom } from './pictureZoom';

// Times are in milliseconds, distances in pixels.

/** A touch that moves less than this is a tap. */
const MIN_MOVEMENT = 8;
const DOUBLE_TAP = { maxInterval: 300, zoomFactor: 2.5 };
/** A swipe is quick if it takes less than `maxDuration`. It shows another picture if it is longer than `minLength`. */
const QUICK_SWIPE = { maxDuration: 250, minLength: 30 };
/** A slow swipe shows another picture if it is longer than this part of the frame's width. */
const SLOW_SWIPE_PART = 0.3;
/** Before the first picture and after the last one, the strip moves only by this part of the swipe's length. */
const OUTWARD_MOVEMENT_PART = 0.3;

type Options = {
  index: number;
  /** The number of pictures. */
  count: number;
  frame: Size;
  /** The size of the current picture while it is not zoomed. */
  fittedSize: Size;
  onIndexChange: (index: number) => void;
};

/** The state at the beginning of a gesture. A new gesture also begins when a second finger is added or lifted. */
type GestureStart = {
  fingerCount: number;
  centre: Point;
  /** Distance between the two fingers. */
  spread: number;
  zoom: Zoom;
  time: number;
  /** True until the finger moves, or a second finger touches the picture. */
  isTap: boolean;
};

const animateTo = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: !isWeb }).start();

/**
 * Handles the touches of `PictureViewer`. Two fingers or a double tap zoom the picture, and one finger moves it. If the
 * picture can't move further, the finger moves the strip with all pictures, and so changes to another picture.
 */
export function usePictureGestures({ index, count, frame, fittedSize, onIndexChange }: Options) {
  /** The index of the picture in the frame. It has decimals while the strip moves. */
  const [stripPosition] = useState(() => new Animated.Value(index));
  const [animatedZoom] = useState(() => ({
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  }));
  const currentZoom = useRef(NOT_ZOOMED);
  const gestureStart = useRef<GestureStart>(null);
  /** How far the finger has moved the strip to the right. Negative to the left. */
  const stripOffset = useRef(0);
  const lastTapTime = useRef(-DOUBLE_TAP.maxInterval);

  useEffect(() => animateTo(stripPosition, index), [stripPosition, index]);

  /** Zooms and moves the current picture without an animation. */
  function setZoom(zoom: Zoom): void {
    currentZoom.current = zoom;
    animatedZoom.scale.setValue(zoom.scale);
    animatedZoom.x.setValue(zoom.x);
    animatedZoom.y.setValue(zoom.y);
  }

  function animateToZoom(zoom: Zoom): void {
    currentZoom.current = zoom;
    animateTo(animatedZoom.scale, zoom.scale);
    animateTo(animatedZoom.x, zoom.x);
    animateTo(animatedZoom.y, zoom.y);
  }

  function showPicture(nextIndex: number): void {
    if (nextIndex < 0 || nextIndex >= count) return;
    setZoom(NOT_ZOOMED);
    onIndexChange(nextIndex);
  }

  const measureFromCentre = ({ x, y }: Point): Point => ({ x: x - frame.width / 2, y: y - frame.height / 2 });

  /** Returns the zoom after a change by `factor`. The part of the picture at `point` stays in its position. */
  const getZoomAt = (point: Point, factor: number): Zoom =>
    limitOffset(zoomAround(currentZoom.current, factor, measureFromCentre(point)), frame, fittedSize);

  const zoomBy = (factor: number, point: Point) => setZoom(getZoomAt(point, factor));

  /** Returns how many fingers touch the frame, the point in the middle between them, and their distance. */
  function measureFingers({ nativeEvent }: GestureResponderEvent) {
    // Without a list of fingers, the event itself has the position.
    const [first = nativeEvent, secondFinger] = nativeEvent.touches;
    const second = secondFinger ?? first; // With a single finger, both points are the same.
    const middle = {
      x: (first.locationX + second.locationX) / 2,
      y: (first.locationY + second.locationY) / 2,
    };
    const spread = Math.hypot(first.locationX - second.locationX, first.locationY - second.locationY);
    return {
      fingerCount: secondFinger ? 2 : 1,
      centre: measureFromCentre(middle),
      spread: Math.max(spread, 1), // Never 0, because `handleMove` divides by it.
    };
  }

  /** Stores the state at the beginning of a gesture. */
  function startGesture(event: GestureResponderEvent): void {
    const isFirstFinger = !gestureStart.current;
    gestureStart.current = {
      ...measureFingers(event),
      zoom: currentZoom.current,
      time: event.nativeEvent.timestamp,
      isTap: isFirstFinger, // A gesture with two fingers is no tap.
    };
  }

  /** Moves and zooms the picture together with the fingers. */
  function handleMove(event: GestureResponderEvent): void {
    const start = gestureStart.current;
    const { fingerCount, centre, spread } = measureFingers(event);
    if (start?.fingerCount !== fingerCount) {
      // A second finger was added or lifted.
      startGesture(event);
      return;
    }
    const distance = Math.hypot(centre.x - start.centre.x, centre.y - start.centre.y);
    if (start.isTap && distance < MIN_MOVEMENT) return;
    start.isTap = false;
    const unlimitedZoom = zoomAround(start.zoom, spread / start.spread, start.centre, centre);
    const zoom = limitOffset(unlimitedZoom, frame, fittedSize);
    setZoom(zoom);
    // The picture stops at its edge. The strip with all pictures moves by the rest of the distance.
    const distanceBeyondEdge = unlimitedZoom.x - zoom.x;
    if (fingerCount === 1) movePictureStrip(distanceBeyondEdge);
  }

  /**
   * Moves the strip with all pictures. With a positive `offset`, it moves to the right and shows the previous picture.
   */
  function movePictureStrip(offset: number): void {
    stripOffset.current = offset;
    const hasPictureThere = offset > 0 ? index !== 0 : index !== count - 1;
    const visibleOffset = hasPictureThere ? offset : offset * OUTWARD_MOVEMENT_PART;
    stripPosition.setValue(index - visibleOffset / frame.width);
  }

  /** Called when the fingers leave the picture: after a tap, or after a swipe, which can show another picture. */
  function handleGestureEnd(event: GestureResponderEvent): void {
    const start = gestureStart.current;
    const offset = stripOffset.current;
    gestureStart.current = null;
    stripOffset.current = 0;
    if (start?.isTap) {
      handleTap(event);
      return;
    }
    const swipeLength = Math.abs(offset);
    const isQuick = start && event.nativeEvent.timestamp - start.time < QUICK_SWIPE.maxDuration;
    const isQuickSwipe = isQuick && swipeLength > QUICK_SWIPE.minLength;
    const isLongSwipe = swipeLength > frame.width * SLOW_SWIPE_PART;
    const isSwipeToRight = offset > 0;
    if (isQuickSwipe || isLongSwipe) showPicture(isSwipeToRight ? index - 1 : index + 1);
    // After a short swipe, this slides the current picture back. After a longer one, `index` changes with the next
    // render, and the effect at the top of this hook slides to the new picture.
    animateTo(stripPosition, index);
  }

  /** The second tap of a double tap zooms in, or out if the picture is zoomed already. */
  function handleTap({ nativeEvent: { locationX, locationY, timestamp } }: GestureResponderEvent): void {
    const isDoubleTap = timestamp - lastTapTime.current < DOUBLE_TAP.maxInterval;
    // Forget the time after a double tap. Otherwise a third quick tap would count as another double tap.
    lastTapTime.current = isDoubleTap ? -DOUBLE_TAP.maxInterval : timestamp;
    if (!isDoubleTap) return;
    const isZoomed = currentZoom.current.scale > 1;
    animateToZoom(isZoomed ? NOT_ZOOMED : getZoomAt({ x: locationX, y: locationY }, DOUBLE_TAP.zoomFactor));
  }

  return {
    stripPosition,
    animatedZoom,
    showPicture,
    /** Zooms at a point, which is measured from the frame's top left corner. */
    zoomBy,
    touchHandlers: {
      onStartShouldSetResponder: () => true,
      onResponderTerminationRequest: () => false,
      onResponderGrant: startGesture,
      onResponderMove: handleMove,
      onResponderRelease: handleGestureEnd,
      onResponderTerminate: handleGestureEnd,
    },
  };
}
