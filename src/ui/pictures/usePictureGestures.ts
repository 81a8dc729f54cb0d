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
/**
 * If there is no further picture in the direction of a swipe, the strip moves only by this part of the swipe's length.
 */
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

/** The state when the touch began, or when a finger was last added or lifted. */
type GestureStart = {
  fingerCount: number;
  centre: Point;
  /** Distance between the two fingers. */
  spread: number;
  zoom: Zoom;
  time: number;
  /** True for a single finger that has not moved so far. */
  isTap: boolean;
};

const animateTo = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: !isWeb }).start();

/**
 * Handles the touches of `PictureViewer`, whose pictures stand side by side in a strip. One finger moves the zoomed
 * picture. When the edge of the picture is reached, the finger moves the whole strip. Two fingers or a double tap zoom.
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
  /** How far the finger has moved the strip. Positive to the right. */
  const stripOffset = useRef(0);
  const lastTapTime = useRef(-DOUBLE_TAP.maxInterval);

  useEffect(() => animateTo(stripPosition, index), [stripPosition, index]);

  /** Zooms and moves the current picture at once. `animateToZoom` does the same with an animation. */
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

  /**
   * Returns the zoom after a change by `factor`. The detail at `point` stays where it is. `point` is measured from the
   * frame's top left corner.
   */
  const getZoomAt = (point: Point, factor: number): Zoom =>
    limitOffset(zoomAround(currentZoom.current, factor, measureFromCentre(point)), frame, fittedSize);

  const zoomBy = (factor: number, point: Point) => setZoom(getZoomAt(point, factor));

  /** Returns how many fingers touch the frame, the point in the middle between them, and their distance. */
  function measureFingers({ nativeEvent }: GestureResponderEvent) {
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
      spread: Math.max(spread, 1),
    };
  }

  /** Stores the state at the beginning of a gesture. A new gesture also begins when a finger is added or lifted. */
  function startGesture(event: GestureResponderEvent): void {
    const isFirstFinger = !gestureStart.current;
    gestureStart.current = {
      ...measureFingers(event),
      zoom: currentZoom.current,
      time: event.nativeEvent.timestamp,
      isTap: isFirstFinger,
    };
  }

  /** Moves and zooms the picture together with the fingers. At the picture's edge, a single finger moves the strip. */
  function handleMove(event: GestureResponderEvent): void {
    const start = gestureStart.current;
    const { fingerCount, centre, spread } = measureFingers(event);
    if (start?.fingerCount !== fingerCount) {
      startGesture(event);
      return;
    }
    const distance = Math.hypot(centre.x - start.centre.x, centre.y - start.centre.y);
    if (start.isTap && distance < MIN_MOVEMENT) return;
    start.isTap = false;
    const unlimitedZoom = zoomAround(start.zoom, spread / start.spread, start.centre, centre);
    const zoom = limitOffset(unlimitedZoom, frame, fittedSize);
    setZoom(zoom);
    const distanceBeyondEdge = unlimitedZoom.x - zoom.x;
    if (fingerCount === 1) moveStrip(distanceBeyondEdge);
  }

  /** Moves the strip by `offset` pixels to the right. If there is no further picture, it moves less. */
  function moveStrip(offset: number): void {
    stripOffset.current = offset;
    const lastIndexInDirection = offset > 0 ? 0 : count - 1; // To the right, the strip moves back to the first picture.
    const hasNoFurtherPicture = index === lastIndexInDirection;
    const visibleOffset = offset * (hasNoFurtherPicture ? OUTWARD_MOVEMENT_PART : 1);
    stripPosition.setValue(index - visibleOffset / frame.width);
  }

  /** Handles a tap, or shows the next or the previous picture after a quick or long swipe. */
  function endGesture(event: GestureResponderEvent): void {
    const start = gestureStart.current;
    const offset = stripOffset.current;
    gestureStart.current = null;
    stripOffset.current = 0;
    if (start?.isTap) {
      handleTap(event);
      return;
    }
    const isQuick = start && event.nativeEvent.timestamp - start.time < QUICK_SWIPE.maxDuration;
    const isQuickSwipe = isQuick && Math.abs(offset) > QUICK_SWIPE.minLength;
    const isLongSwipe = Math.abs(offset) > frame.width * SLOW_SWIPE_PART;
    if (isQuickSwipe || isLongSwipe) showPicture(index - Math.sign(offset));
    // Move the strip back. If the swipe has changed the index, the effect above then moves it to the new picture.
    animateTo(stripPosition, index);
  }

  /** The second tap of a double tap zooms in, or out if the picture is zoomed already. */
  function handleTap({ nativeEvent: { locationX, locationY, timestamp } }: GestureResponderEvent): void {
    const isDoubleTap = timestamp - lastTapTime.current < DOUBLE_TAP.maxInterval;
    // After a double tap, the time is reset. Otherwise a third quick tap would count as another double tap.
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
      onResponderRelease: endGesture,
      onResponderTerminate: endGesture,
    },
  };
}
