import { GUESTS } from './guests';
import { glide, leaveBoard, moveOnBoard, pullThrough, touchBoard } from './hands';
import { gift } from './help';
import { markText, readMark, trimmed, visible, visitOn } from './marks';
import { placesIn } from './places';
import { type Kept, NEW, newPlay } from './play';
import { resting, stepBoard } from './sim';
import { describe as inWords } from './words';
import { type Board, lay, newBoard } from './world';

const PLACES = placesIn({ width: 412, height: 915 }, 0.1, 0.04);

/** The board and what is kept of it, with the marks themselves in the place of their picture. */
function open(first: Kept = NEW) {
  const board = newBoard(PLACES, { tool: first.tool, slide: first.slide, still: false });
  let kept = first;
  let seen: readonly string[] = [];
  const dispose = () => {};
  const play = newPlay(first, {
    sheet: {
      show(marks: readonly string[]) {
        seen = [...marks];
        return { image: { dispose } as never, count: marks.length };
      },
      free() {},
    },
    onLay: ({ guest: _, ...laid }) => lay(board, laid),
    onKeep: (now) => {
      kept = now;
    },
    onVisit() {},
    onReturn: (to) => glide(board, to),
  });
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) {
      stepBoard(board, 1 / 60);
      for (const event of board.events.splice(0)) play.hear(event);
      jest.advanceTimersByTime(17);
    }
  };
  const drag = (from: readonly [number, number], to: readonly [number, number], lifts = true) => {
    touchBoard(board, 1, ...from);
    for (let n = 1; n <= 20; n++) {
      moveOnBoard(board, 1, from[0] + ((to[0] - from[0]) * n) / 20, from[1] + ((to[1] - from[1]) * n) / 20);
      live(1 / 60);
    }
    if (lifts) leaveBoard(board, 1);
    live(lifts ? 1.5 : 0.02);
  };
  const slide = (from: number, to: number) => {
    const at = (share: number) => [PLACES.x + 14 * PLACES.scale + share * 292 * PLACES.scale, PLACES.track] as const;
    drag(at(from), at(to));
  };
  const line = (lifts = true) => drag([100, 300], [300, 340], lifts);
  return { board, live, line, slide, drag, play, kept: () => kept, work: () => kept.works[kept.open], seen: () => seen };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const hidden = ({ slide, gone }: Board) => Math.max(slide.at - slide.from, gone ? 1 : 0);

test('half a drawing stays, comes back when the slide is pushed back at once, and not once something new was drawn', () => {
  const { board, line, slide, work, seen } = open();
  line();
  const drawn = [...work()];
  slide(0, 0.5);
  expect(hidden(board)).toBeCloseTo(0.5, 1);
  expect(work()).toHaveLength(drawn.length + 1);
  slide(0.5, 0);
  expect(work()).toEqual(drawn);
  expect(hidden(board)).toBeCloseTo(0, 1);

  slide(0, 0.5);
  line();
  expect(seen()).toContain(work()[drawn.length]); // the wipe is in the picture, below the new line
  slide(0.5, 0);
  expect(work().map((text) => readMark(text).what)).toContain('wipe');
  expect(hidden(board)).toBe(0);
  expect(inWords(work())).toBe('Board with 2 lines');
  expect(resting(board)).toBe(true);
});

test('the first pull leaves somebody, who is content with what the magnet gives; steps back lead to the first drawing', () => {
  const { board, line, slide, play, live, work, kept, seen } = open();
  line();
  const drawn = [...work()];
  slide(0, 1);
  expect(board.slide.at).toBe(0); // it has gone home
  expect(visitOn(work())).toMatchObject({ guest: 0, warm: false, given: 0 });
  expect(inWords(work())).toBe('Board with a sheep without wool');
  play.help();
  live(0.5);
  expect(inWords(work())).toBe('Board with a sheep with wool, one patch of fur');
  expect(kept().pulls).toBe(1);
  play.hear({ what: 'back', fingers: false });
  expect(visitOn(work())).toMatchObject({ warm: false });
  play.hear({ what: 'back', fingers: false });
  expect(work()).toEqual(drawn);
  expect(seen()).toEqual(drawn);
});

test('a line that was never finished is there when the board opens again', () => {
  const first = open();
  first.line(false);
  expect(first.work().length).toBeGreaterThan(0);
  const again = open(first.kept());
  again.play.show();
  expect(again.seen()).toEqual(first.work());
});

test('two fingers take a step back, which can be had again until something else is drawn, and hands that wander or lie on the glass change nothing', () => {
  const { board, line, live, work, play, kept } = open();
  line();
  const drawn = [...work()];
  touchBoard(board, 1, 200, 300);
  touchBoard(board, 2, 240, 300);
  moveOnBoard(board, 2, 290, 340);
  leaveBoard(board, 1);
  leaveBoard(board, 2);
  live(0.1);
  expect(work()).toEqual(drawn);
  touchBoard(board, 1, 200, 300);
  touchBoard(board, 2, 240, 300);
  leaveBoard(board, 1);
  leaveBoard(board, 2);
  live(0.1);
  expect(work()).toEqual([]);
  play.redo();
  expect(work()).toEqual(drawn);
  play.hear({ what: 'back', fingers: true });
  expect(kept().taken).toEqual(drawn);
  line(false);
  expect(kept().taken).toEqual([]);
  const before = work().length;
  touchBoard(board, 5, 240, 500);
  touchBoard(board, 6, 260, 500);
  leaveBoard(board, 5);
  leaveBoard(board, 6);
  live(0.1);
  expect(work().length).toBeGreaterThanOrEqual(before);
  expect(board.hand).toBeDefined();
});

test('only the drawing that was wiped last is kept with the one on the board', () => {
  const { board, line, live, work } = open();
  for (let n = 0; n < 5; n++) {
    line();
    pullThrough(board);
    live(1.5);
  }
  expect(work().filter((text) => readMark(text).what === 'wipe')).toHaveLength(1);
  expect(trimmed(work())).toEqual(work());
  const kept = work();
  pullThrough(board); // by habit, on a bare board
  live(1.5);
  expect(work()).toEqual(kept);
});

test.each(GUESTS.map((guest, n) => [guest.name, n] as const))('the %s can be given what it lacks', (_, guest) => {
  const work = [markText({ what: 'guest', guest }), ...gift(guest).map(markText)];
  expect(visible(work)).toEqual(work);
  expect(visitOn(work)?.given).toBe(1);
});
