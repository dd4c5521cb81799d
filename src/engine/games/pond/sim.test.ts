import { rng } from '@/kit/numbers/random';
import { leavePond, movePond, newPond, STAY_SECONDS, stepPond, touchPond } from './sim';

const SIZE = { width: 360, height: 640, top: 60, bottom: 540 };

function live(pond: ReturnType<typeof newPond>, seconds: number, eachSecond = () => {}) {
  const heard: string[] = [];
  for (let frame = 0; frame < seconds * 60; frame++) {
    if (frame % 60 === 0) eachSecond();
    stepPond(pond, 1 / 60);
    heard.push(...pond.events.map(({ what }) => what));
    pond.events = [];
  }
  return heard;
}

test('long play keeps every flower on the water and the pond small', () => {
  const random = rng(5);
  const pond = newPond(random, SIZE, false);
  live(pond, 300, () => {
    touchPond(pond, 1, random() * 360, random() * 640);
    touchPond(pond, 2, random() * 360, random() * 640);
    movePond(pond, 2, random() * 360, random() * 640);
    leavePond(pond, 1);
    leavePond(pond, 2);
  });
  live(pond, 20);
  expect(pond.flowers.length).toBeGreaterThan(15);
  expect(pond.flowers.length).toBeLessThan(20);
  expect(pond.ripples).toEqual([]);
  expect(pond.fingers).toEqual([]);
  for (const { x, y } of pond.flowers) {
    expect(Math.abs(x - 180)).toBeLessThan(190);
    expect(Math.abs(y - 300)).toBeLessThan(250);
  }
});

test.each([
  { who: 'someone who touches the water now and then', touches: true, still: false, gathers: 1 },
  { who: 'someone who wants no motion', touches: true, still: true, gathers: 1 },
  { who: 'nobody', touches: false, still: false, gathers: 0 },
])('the flowers gather for $who', ({ touches, still, gathers }) => {
  const pond = newPond(rng(1), SIZE, still);
  let second = 0;
  const heard = live(pond, STAY_SECONDS + 5, () => {
    if (!touches || second++ % 8) return;
    touchPond(pond, 1, 100, 300);
    leavePond(pond, 1);
  });
  expect(heard.filter((what) => what === 'gather')).toHaveLength(gathers);
});
