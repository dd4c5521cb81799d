import { Skia } from '@shopify/react-native-skia';

/** A circle around (0, 0), from 12 o'clock clockwise, that stays open, so that it can be drawn in part: `<Path end={progress} … />`. */
export function openRing(radius: number) {
  const box = Skia.XYWHRect(-radius, -radius, 2 * radius, 2 * radius);
  return Skia.PathBuilder.Make().addArc(box, -90, 359.9).detach();
}

/** Where a share of the ring lies. */
export function onRing(radius: number, share: number) {
  'worklet';
  const angle = 2 * Math.PI * share - Math.PI / 2;
  return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) };
}
