import { useEffect, useRef, useState } from 'react';
import { Animated, type GestureResponderEvent } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

import { keepInside, NOT_ZOOMED, zoomAround, type Point, type Size, type Zoom } from './pictureZoom';

/** A finger that moved less has tapped. */
const TAP_REACH = 8;
const DOUBLE_TAP = { time: 300, factor: 2.5 };
/** A quick swipe turns the page from this length on, a slow one from this part of the width on. */
const FLICK = { time: 250, length: 30 };
const TURNING_PART = 0.3;
/** How far the strip follows a finger beyond its first and last picture. */
const RESISTANCE = 0.3;

type Options = {
  index: number;
  count: number;
  frame: Size;
  /** The size of the current picture before it is zoomed. */
  fitted: Size;
  onTurn: (index: number) => void;
};

/** How things stood when the fingers came down, or when their number last changed. */
type Grip = { fingers: number; centre: Point; spread: number; zoom: Zoom; time: number; isTap: boolean };

const animate = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: !isWeb }).start();

/** Swiping from picture to picture, and zooming the current one by two fingers or a double tap. */
export function usePictureGestures({ index, count, frame, fitted, onTurn }: Options) {
  /** The place on the strip of pictures, in pictures. */
  const [place] = useState(() => new Animated.Value(index));
  const [drawnZoom] = useState(() => ({
    scale: new Animated.Value(1),
    x: new Animated.Value(0),
    y: new Animated.Value(0),
  }));
  const zoom = useRef(NOT_ZOOMED);
  const grip = useRef<Grip>(null);
  /** How far the current picture is pulled aside, in pixels. */
  const pull = useRef(0);
  const lastTap = useRef(-DOUBLE_TAP.time);

  useEffect(() => animate(place, index), [place, index]);

  function show(next: Zoom, isAnimated = false): void {
    zoom.current = next;
    for (const name of ['scale', 'x', 'y'] as const) {
      if (isAnimated) animate(drawnZoom[name], next[name]);
      else drawnZoom[name].setValue(next[name]);
    }
  }

  function turnTo(next: number): void {
    if (next < 0 || next >= count) return;
    show(NOT_ZOOMED);
    onTurn(next);
  }

  /** Points count from the frame's top left corner. */
  function zoomBy(factor: number, point: Point, isAnimated = false): void {
    show(keepInside(zoomAround(zoom.current, factor, toCentre(point)), frame, fitted), isAnimated);
  }

  const toCentre = ({ x, y }: Point): Point => ({ x: x - frame.width / 2, y: y - frame.height / 2 });

  function readFingers({ nativeEvent }: GestureResponderEvent) {
    const [first = nativeEvent, second = first] = nativeEvent.touches;
    const middle = {
      x: (first.locationX + second.locationX) / 2,
      y: (first.locationY + second.locationY) / 2,
    };
    const spread = Math.hypot(first.locationX - second.locationX, first.locationY - second.locationY);
    return { fingers: second === first ? 1 : 2, centre: toCentre(middle), spread: Math.max(spread, 1) };
  }

  function hold(event: GestureResponderEvent): void {
    const isTap = !grip.current;
    const time = event.nativeEvent.timestamp;
    grip.current = { ...readFingers(event), zoom: zoom.current, time, isTap };
  }

  function move(event: GestureResponderEvent): void {
    const held = grip.current;
    const { fingers, centre, spread } = readFingers(event);
    if (held?.fingers !== fingers) {
      hold(event);
      return;
    }
    const distance = Math.hypot(centre.x - held.centre.x, centre.y - held.centre.y);
    if (held.isTap && distance < TAP_REACH) return;
    held.isTap = false;
    const wanted = zoomAround(held.zoom, spread / held.spread, held.centre, centre);
    const next = keepInside(wanted, frame, fitted);
    show(next);
    if (fingers > 1) return;
    // Where the picture can follow no further, its neighbour comes in.
    pull.current = wanted.x - next.x;
    const isLast = index === (pull.current > 0 ? 0 : count - 1);
    place.setValue(index - (pull.current * (isLast ? RESISTANCE : 1)) / frame.width);
  }

  function release(event: GestureResponderEvent): void {
    const held = grip.current;
    const length = pull.current;
    grip.current = null;
    pull.current = 0;
    if (held?.isTap) {
      tap(event);
      return;
    }
    const isQuick = held && event.nativeEvent.timestamp - held.time < FLICK.time;
    const isFlick = isQuick && Math.abs(length) > FLICK.length;
    if (isFlick || Math.abs(length) > frame.width * TURNING_PART) turnTo(index - Math.sign(length));
    animate(place, index); // Back, unless the page turns.
  }

  function tap({ nativeEvent: { locationX, locationY, timestamp } }: GestureResponderEvent): void {
    const isDouble = timestamp - lastTap.current < DOUBLE_TAP.time;
    lastTap.current = isDouble ? -DOUBLE_TAP.time : timestamp;
    if (!isDouble) return;
    if (zoom.current.scale > 1) show(NOT_ZOOMED, true);
    else zoomBy(DOUBLE_TAP.factor, { x: locationX, y: locationY }, true);
  }

  return {
    place,
    drawnZoom,
    turnTo,
    zoomBy,
    touchHandlers: {
      onStartShouldSetResponder: () => true,
      onResponderTerminationRequest: () => false,
      onResponderGrant: hold,
      onResponderMove: move,
      onResponderRelease: release,
      onResponderTerminate: release,
    },
  };
}
