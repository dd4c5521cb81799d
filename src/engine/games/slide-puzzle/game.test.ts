import { conclude, isThought } from '../../shared/thinking/think';
import { EMPTY_TRAIN, gradeOf, loaded, type Size, SLIDE } from './game';
import { isHome, pushed, wayHome } from './ways';

function lying(size: Size, n: number) {
  const start = SLIDE.make(size, n, '');
  const table = SLIDE.begin(isThought(start) ? conclude(start) : start);
  if (!table) throw new Error('not a beginning');
  return table;
}

test('two hundred of each size have a way home, and larger ones ask for longer steps', () => {
  const middles = (['three', 'four', 'five'] as const).map((size) => {
    const grades = Array.from({ length: 200 }, (_, n) => {
      const { size: side, order } = lying(size, n);
      const pushes = conclude(wayHome(side, order)).flatMap((leg) => leg.pushes);
      expect(isHome(pushes.reduce((now, cell) => pushed(side, now, cell), order))).toBe(true);
      return conclude(gradeOf(side, order));
    });
    return grades.sort((a, b) => a - b)[100];
  });
  expect(middles[0] + 2).toBeLessThan(middles[1]);
  expect(middles[1] + 2).toBeLessThan(middles[2]);
});

test('whoever follows the hints is led home', () => {
  let table = lying('three', 3);
  for (let n = 0; n < 60 && !SLIDE.isDone(table); n++) {
    const hints = SLIDE.hints?.([table]) ?? [];
    const [, { move = -1 }] = isThought(hints) ? conclude(hints) : hints;
    table = SLIDE.after(table, move) ?? table;
  }
  expect(SLIDE.isDone(table)).toBe(true);
});

test('the train collects from eight pictures, brings all of it to the next eight, and begins anew', () => {
  let train = EMPTY_TRAIN;
  const long = Array.from({ length: 18 }, (_, n) => {
    train = loaded(train, n % 8);
    return train.loads.length;
  });
  expect(long).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 7, 6, 5, 4, 3, 2, 1, 0, 1, 2]);
});

test.each([
  { what: 'a push out of line', start: { size: 3, scene: 0, mix: [4] } },
  { what: 'a picture that there never was', start: { size: 3, scene: 40, mix: [] } },
  { what: 'no pushes', start: { size: 3, scene: 0 } },
])('what was kept with $what is no beginning', ({ start }) => {
  expect(SLIDE.begin(start as never)).toBeUndefined();
});
