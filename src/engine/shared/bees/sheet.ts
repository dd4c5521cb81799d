import { Skia } from '@shopify/react-native-skia';

/** Bee, wing, the queen's head and a drop, in points: left, top, width, height. */
export const GUESTS = { width: 252, height: 84, detail: 2.75 };
const guest = (x: number, y: number, width: number, height: number) =>
  Skia.XYWHRect(x * GUESTS.detail, y * GUESTS.detail, width * GUESTS.detail, height * GUESTS.detail);
export const guestPlaces = () => ({
  bee: guest(0, 0, 88, 60),
  wing: guest(90, 0, 30, 44),
  queen: guest(124, 0, 76, 84),
  drop: guest(204, 0, 20, 30),
});
