import { KINDS } from './fruits';

type Rect = { x: number; y: number; width: number; height: number };

/** Pixels for each point of the bowl. */
export const FINENESS = 2;
/** Half of a skin's picture, in radii of its fruit. */
export const SKIN = 1.04;
/** What stalk and leaf need around the place where they grow, in radii. */
export const CROWN = { x: -0.66, y: -1.08, width: 1.62, height: 1.5 };

/**
 * The shipped picture has a column for each kind: its skin, which turns, then the light on it, which does not, then its stalk. Each part
 * says where it goes, in points around the middle of its fruit.
 */
export const PARTS = (() => {
  let x = 0;
  return KINDS.map(({ radius, tilt }) => {
    const half = SKIN * radius;
    const side = Math.ceil(2 * half * FINENESS);
    const column = x;
    x += side + 2;
    const place: Rect = { x: -half, y: -half, width: 2 * half, height: 2 * half };
    return {
      skin: { x: column, y: 0, width: side, height: side },
      light: { x: column, y: side + 2, width: side, height: side },
      place,
      crown: { x: column, y: 2 * side + 4, width: CROWN.width * radius * FINENESS, height: CROWN.height * radius * FINENESS },
      top: {
        x: CROWN.x * radius,
        y: (CROWN.y - Math.cos(tilt)) * radius,
        width: CROWN.width * radius,
        height: CROWN.height * radius,
      },
    };
  });
})();

// Below the small fruits there is room for what all of them need, so that a whole heap is drawn from one picture.

/** The shadow of a fruit, of any size. */
export const SHADE: Rect = { x: 0, y: 440, width: 160, height: 160 };
/** A drop of each one's juice that flies to the right. `unit` is half of its height, in pixels. */
export const DROP = { unit: 14, place: { x: -1.9, y: -1.2, width: 3.1, height: 2.4 } };
export const JUICE = KINDS.map((_, kind): Rect => {
  const [width, height] = [DROP.place.width * DROP.unit, DROP.place.height * DROP.unit];
  return { x: SHADE.width + 4 + (kind % 4) * (width + 4), y: SHADE.y + Math.floor(kind / 4) * (height + 4), width, height };
});

const [last] = PARTS.slice(-1);
export const PICTURE = { width: last.skin.x + last.skin.width, height: Math.ceil(last.crown.y + last.crown.height) };
