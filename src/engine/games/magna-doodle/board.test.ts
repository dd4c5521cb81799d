/*
 * Plays the board as hands would, without a screen: touches go into the simulated board, its
 * events into the play, and the tests look at the marks that are kept. open ties the two together
 * and gives each test its own pair, with helpers to draw, pull the slide and let time pass. Time
 * is made by hand, frame by frame, so the fake timers have to be on before anything is opened.
 */
import { GUESTS } from './guests';
import { glide, leaveBoard, moveOnBoard, pullThrough, touchBoard } from './hands';
import { gift } from './help';
import { markText, readMark, trimmed, visible, visitOn } from './marks';
import { companionOf } from './pictures';
import { placesIn } from './places';
import { type Kept, NEW, newPlay } from './play';
import { resting, stepBoard } from './sim';
import { describe as inWords } from './words';
import { type Board, lay, newBoard } from './world';

const PLACES = placesIn({ width: 412, height: 915, top: 91, bottom: 878 });
const SMALL = placesIn({ width: 360, height: 640, top: 52, bottom: 630 });
const WIDE_WINDOW = placesIn({ width: 1200, height: 800, top: 60, bottom: 800 });

/** The board and what is kept of it, with the marks themselves in the place of their picture. */
function open(first: Kept = NEW, places = PLACES) {
  const board = newBoard(places, first, false);
  let kept = first;
  // The marks that were last handed over to be shown, which may differ from those that are kept.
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
    onLay: ({ visit, ...laid }) => lay(board, { ...laid, guest: visit && companionOf(visit) }),
    onKeep: (now) => {
      kept = now;
    },
    onVisit() {},
    onReturn: (to) => glide(board, to),
  });
  // One second is 60 steps. The events are taken out of the board as they are heard, so none is
  // heard twice, and the timers move on by about a frame as well.
  const live = (seconds: number) => {
    for (let frame = 0; frame < seconds * 60; frame++) {
      stepBoard(board, 1 / 60);
      for (const event of board.events.splice(0)) play.hear(event);
      jest.advanceTimersByTime(17);
    }
  };
  // Twenty moves with a frame after each, so a stroke takes a third of a second. After lifting,
  // 1.5 seconds pass for everything to settle; with lifts false, finger 1 stays on the glass.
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
    // A share of 0 is 14 units from the left edge of the board and 1 is 292 further, so 0.5 is at
    // 160, the middle of its 320.
    const at = (share: number) => [places.x + (14 + share * 292) * places.scale, places.track] as const;
    drag(at(from), at(to));
  };
  const line = (lifts = true) => drag([100, 300], [300, 340], lifts);
  // kept, work and seen are functions, since what they return is replaced while a test runs.
  return { board, live, line, slide, drag, play, kept: () => kept, work: () => kept.works[kept.open], seen: () => seen };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * How much of the drawing the slide has covered since it set out, or all of it once the drawing is
 * gone.
 */
const hidden = ({ slide, gone }: Board) => Math.max(slide.at - slide.from, gone ? 1 : 0);

test('half a drawing stays, comes back when the slide is pushed back at once, and not once something new was drawn', () => {
  const { board, line, slide, work, seen } = open();
  line();
  const drawn = [...work()];
  slide(0, 0.5);
  expect(hidden(board)).toBeCloseTo(0.5, 1);
  // The half pull is one more mark in the list, and pushing back takes just that mark out again.
  expect(work()).toHaveLength(drawn.length + 1);
  slide(0.5, 0);
  expect(work()).toEqual(drawn);
  expect(hidden(board)).toBeCloseTo(0, 1);

  slide(0, 0.5);
  line();
  expect(seen()).toContain(work()[drawn.length]); // the wipe is in the picture, below the new line
  // The same push as before, but now a line lies on top of the wipe, so the wipe has to stay.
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
  // Two steps, one after the other: the first takes back what was given, the second the pull that
  // brought the guest.
  play.hear({ what: 'back', fingers: false });
  expect(visitOn(work())).toMatchObject({ warm: false });
  play.hear({ what: 'back', fingers: false });
  expect(work()).toEqual(drawn);
  expect(seen()).toEqual(drawn);
});

test('a line that was never finished is there when the board opens again', () => {
  // The finger is never lifted, so this holds only if marks are kept while the line is still being
  // drawn.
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
  // The second finger wanders by 50 and 40, which makes this no tap, so no step back may follow.
  // The same touch without the move does take one.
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
  // Drawing something new empties what could be had again. Finger 1 stays down, for the next
  // touches need a hand that is still drawing.
  line(false);
  expect(kept().taken).toEqual([]);
  const before = work().length;
  // Two more fingers while a line is being drawn, as when a palm comes down: the line must
  // survive, and the hand must still be there.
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
  for (let n = 0; n < 6; n++) {
    line();
    pullThrough(board);
    live(1.5);
  }
  // Six drawings were wiped, yet one wipe is left. That trimmed changes nothing shows that the
  // list was cut along the way.
  expect(work().filter((text) => readMark(text).what === 'wipe')).toHaveLength(1);
  expect(trimmed(work())).toEqual(work());
  const kept = work();
  pullThrough(board); // by habit, on a bare board: somebody comes, and the drawing before can still be had
  live(1.5);
  expect(work().slice(0, -1)).toEqual(kept);
});

// One test for each guest, with the gift laid straight into the marks. All of them must stay
// visible and count as exactly one thing given.
test.each(GUESTS.map((guest, n) => [guest.name, n] as const))('the %s can be given what it lacks', (_, guest) => {
  const work = [markText({ what: 'guest', guest }), ...gift(guest).map(markText)];
  expect(visible(work)).toEqual(work);
  expect(visitOn(work)?.given).toBe(1);
});

test.each([
  { window: 'a small', places: SMALL },
  { window: 'a tall', places: PLACES },
  { window: 'a wide', places: WIDE_WINDOW },
])('in $window window a line comes up under the finger, and slide and tools are where they are seen', ({ places }) => {
  const { board, drag, slide, work } = open(NEW, places);
  const at = (u: number, v: number) => [places.x + u * places.wide, places.y + v * places.high] as const;
  drag(at(0.25, 0.5), at(0.75, 0.6));
  const [line] = work().map(readMark);
  // Tells the compiler that the mark has points, and fails with a clear message if it is something
  // else.
  if (line.what !== 'pen') throw new Error('The pen drew nothing');
  const [x, y] = line.points;
  // Marks are kept in units of a board of 320 by 400, whatever the window, so shares of it can be
  // compared across all three.
  expect([x / 320, y / 400]).toEqual([expect.closeTo(0.25, 1), expect.closeTo(0.5, 1)]);
  const last = readMark(work().at(-1) ?? '');
  // The x of the last point is third from the end. A precision of -1 allows it to be off by less
  // than 5 units.
  expect(last.what === 'pen' && last.points.at(-3)).toBeCloseTo(0.75 * 320, -1);

  const [knobX, knobY] = [places.x + 14 * places.scale, places.track];
  // The knob is taken 5 beside its middle and must not jump there: 146 of the 292 units is a share
  // of 0.5, and moving up or down does not count.
  touchBoard(board, 1, knobX + 5, knobY);
  moveOnBoard(board, 1, knobX + 5 + 146 * places.scale, knobY + 30);
  expect(board.slide.at).toBeCloseTo(0.5);
  moveOnBoard(board, 1, knobX + 5, knobY);
  leaveBoard(board, 1);

  // Taps the place of the magnet and tells which tool is in hand afterwards.
  const magnet = () => {
    touchBoard(board, 2, places.magnet.x, places.magnet.y);
    leaveBoard(board, 2);
    return board.tool;
  };
  expect(magnet()).toBe('pen'); // nobody has missed a magnet yet
  slide(0, 1);
  expect(magnet()).toBe('magnet');
});

test('whoever is content goes before the slide, comes back with it, and after four have gone they are on a photograph', () => {
  const { board, live, slide, play, work, kept } = open();
  const wait = (seconds = 0.6) => live(seconds);
  for (let friend = 1; friend <= 4; friend++) {
    slide(0, 1);
    play.help();
    wait();
    expect(board.guest?.goes).toBeDefined();
    if (friend === 1) {
      const there = [...work()];
      // With somebody content on the board, a pull of 0.6 that is let go changes nothing: the
      // slide goes home and the marks are as before. Only the full pull below sends them off.
      slide(0, 0.6);
      expect([board.slide.at, work()]).toEqual([0, there]);
    }
    slide(0, 1);
    wait();
    expect(kept().friends).toHaveLength(friend);
  }
  expect(inWords(work())).toBe('Board with a photograph of four friends');
  expect(work().map((text) => markText(readMark(text)))).toEqual(work()); // and can be read again
  // A step back from the photograph brings the fourth guest back, and pulling once more has to
  // lead to the same photograph.
  play.hear({ what: 'back', fingers: false });
  expect(inWords(work())).toMatch(/^Board with a kite with a string/);
  slide(0, 1);
  expect(inWords(work())).toBe('Board with a photograph of four friends');
});
