/** What a disc is: a man, a king, and a king who has lost his crown. */
export const MAN = 0;
export const KING = 1;
export const BARE = 2;

/** The crown of a king that was taken: it rolls off across the squares, circles, rattles, and falls over. Measures are in squares. */
export type Crown = {
  x: number;
  z: number;
  /** Which way it rolls, in radians, and how far it has rolled. */
  heading: number;
  rolled: number;
  speed: number;
  /** From 90, on its rim, to 0, flat. */
  slant: number;
  /** Where its open side points. */
  facing: number;
  does: 'rolls' | 'rattles' | 'lies' | 'leaves';
};

export type CrownEvent = { what: 'tooth' } | { what: 'rattle'; slant: number } | { what: 'down' };
/** Of its rim, in teeth to a square. */
const TEETH = 2.6;

/** It rolls towards the middle of the board, so that everybody sees it. */
export function dropCrown(x: number, z: number): Crown {
  'worklet';
  const heading = Math.atan2(4.2 - z, 4.01 - x) - 0.5;
  return { x, z, heading, rolled: 0, speed: 4.1, slant: 90, facing: heading + Math.PI / 2, does: 'rolls' };
}

export function stepCrown(crown: Crown, dt: number, events: CrownEvent[]) {
  'worklet';
  if (crown.does === 'lies') return;
  // Somebody brushes it aside.
  if (crown.does === 'leaves') {
    crown.speed += 60 * dt;
    crown.x += (crown.x < 4 ? -1 : 1) * crown.speed * dt;
    return;
  }
  if (crown.does === 'rolls') {
    crown.speed -= 1.9 * dt;
    // The slower it is, the more it leans, and the tighter it turns.
    crown.heading += (10 / Math.max(0.6, crown.speed) - 1.2) * dt;
    crown.slant = 90 - 6 * Math.max(0, 4.2 - crown.speed) ** 2;
    crown.x += Math.cos(crown.heading) * crown.speed * dt;
    crown.z += Math.sin(crown.heading) * crown.speed * dt;
    const tooth = Math.floor(TEETH * crown.rolled);
    crown.rolled += crown.speed * dt;
    if (Math.floor(TEETH * crown.rolled) !== tooth) events.push({ what: 'tooth' });
    crown.facing = crown.heading + Math.PI / 2;
    if (crown.speed < 1) crown.does = 'rattles';
    return;
  }
  const before = Math.floor(crown.facing / Math.PI);
  // Like a coin: the flatter, the faster.
  crown.facing += (260 / (crown.slant + 9)) * dt;
  crown.slant -= (12 + 0.55 * crown.slant) * dt;
  if (Math.floor(crown.facing / Math.PI) !== before) events.push({ what: 'rattle', slant: crown.slant });
  if (crown.slant > 0) return;
  [crown.slant, crown.does] = [0, 'lies'];
  events.push({ what: 'down' });
}
