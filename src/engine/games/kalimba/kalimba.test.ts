import { waitingTune } from '../../shared/voice/waiting';
import { BODY, type Place, TINES, tineLength, tineX } from './layout';
import { afterRest, calledTine, finished, heard, NEW_PLAY, OWN_TUNE, type Play, soonTine } from './play';
import { burn, type Kalimba, type KalimbaEvent, leaveKalimba, moveKalimba, newKalimba, resting, stepKalimba, touchKalimba } from './sim';

const PLACE: Place = { x: 200, y: 100, width: 380 };
const endOf = (at: number): [number, number] => [
  PLACE.x + tineX(at) * PLACE.width,
  PLACE.y + (BODY.bridge + tineLength(at) - 0.03) * PLACE.width,
];

function live(kalimba: Kalimba, seconds: number) {
  for (let frame = 0; frame < 60 * seconds; frame++) stepKalimba(kalimba, 1 / 60);
}
const plucked = ({ events }: Kalimba) =>
  events.filter((event): event is Extract<KalimbaEvent, { what: 'pluck' }> => event.what === 'pluck').map(({ at }) => at);

describe('thumbs', () => {
  let kalimba: Kalimba;
  beforeEach(() => {
    kalimba = newKalimba(PLACE, false, []);
  });

  test.each(TINES.map((_, at) => at))('tine %i sounds at once under a thumb on its end, or a little beside it', (at) => {
    const [x, y] = endOf(at);
    touchKalimba(kalimba, 1, x, y);
    touchKalimba(kalimba, 2, x + 10, y + 12);
    expect(plucked(kalimba)).toEqual([at, at]);
  });

  test('a stroke over all plays each once, in order, also when it comes as one leap', () => {
    const [left, y] = endOf(0);
    touchKalimba(kalimba, 1, left, y - 80);
    moveKalimba(kalimba, 1, endOf(8)[0], y - 80);
    expect(plucked(kalimba)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8]);
  });

  test('one that rests ends the note, and drawn over the end it plays it again', () => {
    const [x, y] = endOf(4);
    touchKalimba(kalimba, 1, x, y - 30);
    live(kalimba, 0.6);
    expect(kalimba.events.map(({ what }) => what)).toEqual(['pluck', 'rest']);
    moveKalimba(kalimba, 1, x, y + 70);
    leaveKalimba(kalimba, 1);
    expect(plucked(kalimba)).toEqual([4, 4]);
    live(kalimba, 5);
    expect(resting(kalimba)).toBe(true);
  });

  test('a burnt tune sounds under a stroke, backwards too', () => {
    burn(kalimba, [4, 5, 3, 6]);
    live(kalimba, 1);
    const y = PLACE.y + 1.37 * PLACE.width;
    touchKalimba(kalimba, 1, 120, y);
    moveKalimba(kalimba, 1, 280, y);
    moveKalimba(kalimba, 1, 120, y);
    expect(plucked(kalimba)).toEqual([4, 5, 3, 6, 3, 5, 4]);
  });
});

describe('tunes', () => {
  const play = (from: Play, tines: number[]) => tines.reduce((now, tine) => heard(now, tine), from);
  const follow = (from: Play) => {
    let now = from;
    for (let called = calledTine(now); called !== undefined; called = calledTine(now)) now = heard(now, called);
    return now;
  };

  test('a tune that is followed ends, goes into the wood, and the next one waits', () => {
    const after = finished(follow(NEW_PLAY));
    expect(after).toMatchObject({ tune: 1, at: 0, free: [] });
    expect(after.last).toHaveLength(waitingTune(NEW_PLAY).notes.length);
  });

  test('under way it shows the note after the next, up to its last', () => {
    const { notes } = waitingTune(NEW_PLAY);
    expect(soonTine(NEW_PLAY)).toBeUndefined();
    let now = NEW_PLAY;
    const shown: (number | undefined)[] = [];
    for (let called = calledTine(now); called !== undefined; called = calledTine(now)) {
      now = heard(now, called);
      shown.push(soonTine(now));
    }
    const ahead = notes.slice(2).map((pitch) => TINES.findIndex((tine) => tine.pitch === pitch));
    expect(shown).toEqual([...ahead, undefined, undefined]);
  });

  test('one that is left alone falls silent, asks once more, then makes way for another', () => {
    const begun = play(NEW_PLAY, [5, 3, 4, 5]);
    const left = play(begun, [8, 8, 8, 8, 8]);
    expect(calledTine(left)).toBeUndefined();
    const again = afterRest(left);
    expect(again).toMatchObject({ tune: 0, at: 3 });
    expect(afterRest(play(again, [8, 8, 8, 8, 8]))).toMatchObject({ tune: 1, at: 0 });
  });

  test('forty notes of one’s own are a tune', () => {
    const own = Array.from({ length: OWN_TUNE + 5 }, (_, i) => (i % 2 ? 8 : 0));
    expect(afterRest(play(NEW_PLAY, own)).last).toEqual(own.slice(5));
  });
});
