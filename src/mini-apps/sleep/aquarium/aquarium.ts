import type { PlayArea } from '@/kit/frame/area';
import { copyLight, LIGHTS, type LightId, type TankLight, turnLight } from './light';
import { addBubbles, makeTankLayout, newTank, reconcile, stepTank, type TankState } from './sim';

export type AquariumEvent = { what: 'eat'; flakes: number } | { what: 'name'; species: number };

/** The tank as the screen shows it. */
export type Aquarium = TankState & {
  /** The place in the list of the fish with a ring around it, or -1. */
  label: number;
  light: TankLight;
  /** The light that it is turning to. */
  lightId: LightId;
  events: AquariumEvent[];
};

export const newAquarium = ({ width, height }: PlayArea): Aquarium => ({
  ...newTank(width, height),
  ...{ label: -1, light: copyLight(LIGHTS.dusk), lightId: 'dusk', events: [] },
});

/** Seconds until another light is there for the most part. */
const DUSK_SECONDS = 0.5;

export function stepAquarium(tank: Aquarium, dt: number, { width, height }: PlayArea) {
  'worklet';
  const { sand, s } = makeTankLayout(width, height);
  turnLight(tank.light, LIGHTS[tank.lightId], tank.t === 0 ? 1 : Math.min(1, dt / DUSK_SECONDS));
  stepTank(tank, dt, sand, s);
  if (tank.ateNow > 0) tank.events.push({ what: 'eat', flakes: tank.ateNow });
}

export function shine(tank: Aquarium, lightId: LightId) {
  'worklet';
  tank.lightId = lightId;
}

export function unlabel(tank: Aquarium) {
  'worklet';
  tank.label = -1;
}

/** Makes the tank as large as the screen, with as many fish of each species as were chosen. An empty one is filled all over. */
export function fillTank(tank: Aquarium, counts: readonly number[], { width, height }: PlayArea, rand: () => number = Math.random) {
  'worklet';
  if (width <= 0 || height <= 0) return;
  const { sand } = makeTankLayout(width, height);
  const empty = tank.fish.length === 0 || tank.t === 0; // nobody has seen them yet
  tank.W = width;
  tank.H = height;
  tank.label = -1;
  reconcile(tank, counts, sand);
  if (!empty) return;
  for (const fish of tank.fish) {
    fish.x = 40 + rand() * (width - 80);
    fish.y = 50 + rand() * (sand - 120);
  }
}

const MOST_FLAKES = 40;

/** Sprinkles food, which calls every fish, and names the one under the finger. */
export function feed(tank: Aquarium, x: number, y: number, { width, height }: PlayArea, rand: () => number = Math.random) {
  'worklet';
  const { sand, s } = makeTankLayout(width, height);
  const top = Math.min(y, sand - 20);
  const flakes = 4 + Math.floor(3 * rand());
  for (let i = 0; i < flakes && tank.food.length < MOST_FLAKES; i++) {
    tank.food.push({ x: x + (rand() - 0.5) * 18, y: top + (rand() - 0.5) * 10, vx: (rand() - 0.5) * 30, age: 0 });
  }
  addBubbles(tank, x, top, 2, s, rand);
  let least = 34 * s;
  let nearest = -1;
  for (let i = 0; i < tank.fish.length; i++) {
    const fish = tank.fish[i];
    fish.hunger = Math.max(0.3, fish.hunger);
    const far = Math.hypot(fish.x - x, fish.y - y);
    if (far >= least) continue;
    least = far;
    nearest = i;
  }
  if (nearest < 0) return;
  tank.label = nearest;
  tank.events.push({ what: 'name', species: tank.fish[nearest].sp });
}

/** A finger swishes through the water, so many points a second to the right. */
export function swish(tank: Aquarium, x: number, y: number, vx: number) {
  'worklet';
  tank.touch = 1;
  tank.fx = x;
  tank.fy = y;
  tank.fvx = vx;
}
