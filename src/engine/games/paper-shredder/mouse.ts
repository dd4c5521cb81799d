import { FULL, heapOf, type Mouse, SHEET, type World } from './world';

/** Seconds that she looks, tugs, runs out beside the machine, and runs off. */
const LOOKS = 1.9;
const TUGS = 2.2;
const RUNS = 1.1;
/** Her bed, and her place beside the machine. */
export const BED = 62;
const BESIDE = 176;

function now(world: World, does: Mouse['does'], x: number) {
  'worklet';
  world.mouse = { does, x, since: 0 };
  world.events.push({ what: 'mouse', does });
}

/** Whether she is out of the way of the head. */
export const isOut = ({ mouse }: World) => {
  'worklet';
  return mouse.does === 'watches' || mouse.does === 'away' || mouse.does === 'goes';
};

/** Somebody lives in the strips: first one sees her ears, then she takes what hangs there for her bed. */
export function stepMouse(world: World, dt: number) {
  'worklet';
  const { mouse, sheets, cut, loose, hand, making, alone } = world;
  mouse.since += dt;
  switch (mouse.does) {
    case 'away':
      if (sheets === 2 && loose < 0 && world.cut === 0 && mouse.since > 1.4 && mouse.since < 3) now(world, 'peeks', 10);
      else if (sheets > 2 && cut > 0.35 * SHEET.high && loose < 0) now(world, 'tugs', 20);
      return;
    case 'peeks':
      // once is enough, until the next sheet
      if (mouse.since > LOOKS) world.mouse = { does: 'away', x: BED, since: 9 };
      return;
    case 'sleeps':
      if (sheets >= FULL && (making > 0 || alone || hand?.on === 'head')) now(world, 'leaves', BED);
      else if (cut > 0.4 * SHEET.high && loose < 0 && heapOf(world) < 130) now(world, 'tugs', -70 + ((sheets * 53) % 120));
      return;
    case 'tugs':
      if (mouse.since > TUGS || loose > 0.4) now(world, 'sleeps', BED);
      return;
    case 'leaves':
      mouse.x = BED + (BESIDE - BED) * Math.min(1, world.still ? 1 : mouse.since / RUNS);
      if (mouse.x >= BESIDE) now(world, 'watches', BESIDE);
      return;
    case 'watches':
      // the new sheet stands there, and the box is empty
      if (sheets === 0 && making === 0 && mouse.since > 3.6) now(world, 'goes', BESIDE);
      return;
    case 'goes':
      mouse.x = BESIDE + 120 * mouse.since;
      if (mouse.since > RUNS || world.still) world.mouse = { does: 'away', x: BED, since: 9 };
  }
}
