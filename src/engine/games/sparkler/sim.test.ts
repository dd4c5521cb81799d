import { live, settle } from '../../shared/stage/live.testing';
import { hisTip } from './company';
import { leaveLake, moveLake, sayGoodNight, sendHand, touchLake } from './hands';
import { resting, stepLake } from './sim';
import { EVENINGS, FIRST, type Kept, type Lake, newLake, placeSparkler, tipOf, wickOf } from './world';

const WINDOWS = [
  { width: 360, height: 640, top: 60, bottom: 616, still: false },
  { width: 412, height: 915, top: 88, bottom: 891, still: false },
  { width: 800, height: 1280, top: 88, bottom: 1250, still: false },
];
const lakeOn = (kept: Partial<Kept> = {}, window = 1) => newLake({ ...FIRST, ...kept }, placeSparkler(WINDOWS[window]));
const names = (events: { what: string }[]) => events.map(({ what }) => what);

/** Lets the hand of those who can't see it do what can be done, every second. */
function help(lake: Lake, seconds: number) {
  let last = -1;
  return live(lake, stepLake, seconds, {
    each: (now) => {
      if (Math.floor(now) === last) return;
      last = Math.floor(now);
      sendHand(lake);
    },
  });
}

test.each([30, 60, 120])('a tip in the flame catches, at %i frames a second; taken away too soon, it does not', (rate) => {
  for (const window of WINDOWS.keys()) {
    const lake = lakeOn({}, window);
    const { x, y } = wickOf(lake.place);
    touchLake(lake, 1, x + 50, y - 50);
    live(lake, stepLake, 0.8, { rate });
    leaveLake(lake, 1);
    expect(names(live(lake, stepLake, 2, { rate }))).not.toContain('catch');
    touchLake(lake, 1, x, y);
    expect(names(live(lake, stepLake, 1.6, { rate }))).toContain('catch');
  }
});

test.each([
  { evening: 1, seconds: 18, happens: ['lantern', 'lantern', 'lantern'] },
  { evening: 3, seconds: 24, happens: ['flies'] },
  { evening: 4, seconds: 22, happens: ['splash', 'through', 'splash'] },
  { evening: 5, seconds: 26, happens: ['comes', 'gives'] },
])('evening $evening brings $happens', ({ evening, seconds, happens }) => {
  for (const window of WINDOWS.keys()) {
    const events = names(help(lakeOn({ evening }, window), seconds));
    let from = 0;
    for (const what of happens) {
      expect(events.slice(from)).toContain(what);
      from = events.indexOf(what, from) + 1;
    }
  }
});

test('in mist a line hangs for a minute, elsewhere it is soon gone', () => {
  for (const { evening, left } of [
    { evening: 0, left: false },
    { evening: 2, left: true },
  ]) {
    const lake = lakeOn({ evening });
    help(lake, 6);
    live(lake, stepLake, 12);
    expect(lake.pieces.length > 20).toBe(left);
  }
});

test.each(EVENINGS.map((name, evening) => ({ name, evening })))('$name ends when the candle is out, and is still then', ({ evening }) => {
  const lake = lakeOn({ evening });
  help(lake, 7);
  const { x, y } = wickOf(lake.place);
  live(lake, stepLake, 2);
  touchLake(lake, 1, x, y);
  const events = settle(lake, stepLake, resting, 90);
  expect(names(events)).toEqual(expect.arrayContaining(['pinched', 'burnt', 'night']));
  expect(events.at(-1)).toBeDefined();
  const again = lakeOn({ evening, over: true });
  expect(resting(again)).toBe(true);
});

test('one lights the next while somebody is there, and the last goes out alone', () => {
  const lake = lakeOn();
  const events = names(help(lake, 75));
  expect(events.filter((what) => what === 'leaps')).toHaveLength(1);
  expect(names(live(lake, stepLake, 60))).toContain('night');
});

test('careless hands leave no more light than can be drawn', () => {
  for (const evening of EVENINGS.keys()) {
    const lake = lakeOn({ evening });
    help(lake, 3);
    live(lake, stepLake, 40, {
      each: (seconds) => {
        const beat = Math.floor(4 * seconds);
        if (beat % 9 === 0) leaveLake(lake, 1);
        else touchLake(lake, 1, 200, 400);
        moveLake(lake, 1, (seconds * 977) % 412, (seconds * 1231) % 915);
      },
    });
    expect(lake.pieces.length).toBeLessThan(1300);
    const tip = tipOf(lake);
    const his = hisTip(lake);
    for (const value of [tip.x, tip.y, his.x, his.y]) expect(Number.isFinite(value)).toBe(true);
    sayGoodNight(lake);
  }
});
