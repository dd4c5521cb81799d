/** A moth sits on its flower until a light comes near. `home`: it has found the lantern. */
export type Moth = { x: number; y: number; speedX: number; speedY: number; home: boolean };

/** Where they sit, and where the lantern hangs, in points of the garden. */
const SEATS = [
  [24, 548],
  [92, 560],
  [330, 560],
  [398, 574],
  [120, 470],
  [155, 372],
] as const;
export const LANTERN = { x: 277, y: 372 };

/** From so far away they see a light; whoever leads them quicker than they fly loses them. */
const SEES = 150;
const FLIES = 105;
const HOMEWARD = 45;
/** So near to the lantern the torch shows it to them, and they go in. */
const SHOWS = 58;
const NEAR = 84;
const ENTERS = 13;

/** `share`: how many of them are in the lantern already. */
export const newMoths = (share: number): Moth[] =>
  SEATS.map(([x, y], n) => ({ x, y, speedX: 0, speedY: 0, home: n < Math.round(share * SEATS.length) }));

export const shareAtHome = (moths: readonly Moth[]) => {
  'worklet';
  return moths.filter(({ home }) => home).length / moths.length;
};

/** Lets them fly for a moment. Says whether one has found the lantern. */
export function stepMoths(moths: Moth[], torch: { id: number; x: number; y: number }, seconds: number, dt: number) {
  'worklet';
  let found = false;
  const shown = torch.id >= 0 && Math.hypot(torch.x - LANTERN.x, torch.y - LANTERN.y) < SHOWS;
  for (const [n, moth] of moths.entries()) {
    if (moth.home) continue;
    const enters = shown && Math.hypot(moth.x - LANTERN.x, moth.y - LANTERN.y) < NEAR;
    const lured = torch.id >= 0 && Math.hypot(moth.x - torch.x, moth.y - torch.y) < SEES;
    let [x, y] = SEATS[n] as readonly [number, number];
    if (enters) [x, y] = [LANTERN.x, LANTERN.y];
    else if (lured) {
      // each has its own way round the light
      const turn = (n % 2 ? 3.4 : -2.9) * seconds + 1.05 * n;
      [x, y] = [torch.x + 34 * Math.cos(turn), torch.y + 24 * Math.sin(1.3 * turn)];
    }
    const [dx, dy] = [x - moth.x, y - moth.y];
    const far = Math.hypot(dx, dy);
    if (enters && far < ENTERS) {
      moth.home = true;
      found = true;
      continue;
    }
    if (!lured && far < 1.5) {
      moth.speedX = 0;
      moth.speedY = 0;
      continue;
    }
    const speed = Math.min(lured ? FLIES : HOMEWARD, 4 * far) / (far || 1);
    const part = 1 - Math.exp(-6 * dt);
    moth.speedX += (dx * speed - moth.speedX) * part;
    moth.speedY += (dy * speed - moth.speedY) * part;
    moth.x += moth.speedX * dt;
    moth.y += moth.speedY * dt;
  }
  return found;
}

export const isFlying = ({ home, speedX, speedY }: Moth) => {
  'worklet';
  return !home && (speedX !== 0 || speedY !== 0);
};
