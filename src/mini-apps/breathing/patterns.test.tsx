import { act, create } from 'react-test-renderer';
import { APP_BY_ID } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import { clearPersistentCache, MiniAppContext } from '@/kit';
import { storage } from '@/platform/storage';
import { STILL, stepClock } from './breath/clock';
import { Schedule } from './breath/schedule';
import type { BreathAppProps } from './host/BreathApp';

let mockProps: BreathAppProps;
jest.mock('./host/BreathApp', () => ({
  BreathApp: (props: BreathAppProps) => {
    mockProps = props;
    return null;
  },
}));

/** What a pattern gives to its host, with an option as it was stored. */
async function open(id: string, stored: Record<string, unknown> = {}) {
  clearPersistentCache();
  for (const key of await storage.keys()) await storage.removeItem(key);
  for (const [key, value] of Object.entries(stored)) await storage.setItem(`ombri.save.${key}`, JSON.stringify(value));
  const app = APP_BY_ID[id] as CatalogEntry;
  const { default: Pattern } = await app.load();
  await act(async () => {
    create(
      <MiniAppContext value={app}>
        <Pattern />
      </MiniAppContext>,
    );
  });
  return mockProps;
}

/** A whole session as the phone plays it: frames of its clock, and cycles handed over one ahead. */
function breathe({ build, unit = 'min', lead = true }: BreathAppProps, value: number, step = 1 / 24) {
  const schedule = new Schedule();
  const { cur, next } = schedule.first(build, { unit, value }, lead);
  const clock = { ...STILL, running: true, preview: false, plan: cur, next };
  schedule.enter(schedule.cur[0]);
  const heard = [schedule.cur[0]];
  while (clock.running) {
    const passed = stepClock(clock, step);
    if (passed === 'cycle') clock.next = schedule.swap();
    if (passed === 'cycle' || passed === 'phase') {
      heard.push(schedule.cur[clock.idx]);
      schedule.enter(schedule.cur[clock.idx]);
    }
  }
  schedule.finish(true);
  return { secs: Math.round(clock.total * 1000) / 1000, rounds: schedule.done, breaths: schedule.breaths, heard };
}

test.each([
  { id: 'box-breathing', heading: 'Box · 4-4-4-4', length: 1, rounds: 4, secs: 64 },
  { id: 'box-breathing', heading: 'Box · 4-4-4-4', length: 3, rounds: 11, secs: 176 },
  { id: 'box-breathing', stored: { 'box-breathing:side': 3 }, heading: 'Box · 3-3-3-3', length: 1, rounds: 5, secs: 60 },
  { id: 'relax-478', heading: '4 · 7 · 8', length: 1, rounds: 3, secs: 57 },
  { id: 'coherent-breathing', heading: '5.5 in · 5.5 out', length: 5, rounds: 27, secs: 297 },
  { id: 'physiological-sigh', heading: 'Double inhale · long sigh', length: 1, rounds: 5, secs: 55 },
  { id: 'triangle-breath', heading: 'Triangle · 4-4-4', length: 3, rounds: 15, secs: 180 },
  { id: 'alternate-nostril', heading: 'Nadi Shodhana · 4-4-6', length: 5, rounds: 11, breaths: 22, secs: 308 },
  {
    id: 'alternate-nostril',
    stored: { 'alternate-nostril:ratio': 5 },
    heading: 'Nadi Shodhana · 4-4-6',
    length: 1,
    rounds: 2,
    breaths: 4,
    secs: 56,
  },
  { id: 'lotus-breath', stored: { 'lotus-breath:pace': 7 }, heading: 'Lotus · 4 in · 6 out', length: 3, rounds: 18, secs: 180 },
  { id: 'ocean-breath', heading: 'Ujjayi · 5 in · 7 out', length: 5, rounds: 25, secs: 300 },
  { id: 'energize-breath', heading: 'Bellows · 20 + 1', length: 3, rounds: 3, breaths: 63, secs: 183 },
  {
    id: 'energize-breath',
    stored: { 'energize-breath:speed': 1 },
    heading: 'Bellows · 20 + 1',
    length: 1,
    rounds: 1,
    breaths: 21,
    secs: 51,
  },
  { id: 'sos-breath', heading: 'Calm SOS · 4 in · 8 out', length: 2, rounds: 10, secs: 120 },
  { id: 'sleep-breath', heading: 'Sleepy · 4/6 → 6/9', length: 5, rounds: 24, secs: 302.1 },
  { id: 'humming-bee', heading: 'Bhramari · 4 in · 8 hum', length: 3, rounds: 13, secs: 175.5 },
  { id: 'custom-breath', heading: 'Custom · 4-2-6-0', length: 3, rounds: 15, secs: 180 },
])('$id, $length: $rounds rounds in $secs seconds', async ({ id, stored, heading, length, rounds, secs, breaths = rounds }) => {
  const pattern = await open(id, stored);
  expect(pattern.heading).toBe(heading);
  for (const fps of [24, 60]) expect(breathe(pattern, length, 1 / fps)).toMatchObject({ rounds, breaths, secs });
});

test('Calm SOS begins with the first in-breath and goes round its six reassurances', async () => {
  const { heard } = breathe(await open('sos-breath'), 2);
  const cues = heard.filter(({ kind }) => kind === 'in').map(({ cue }) => cue);
  expect(heard[0].cue).toBe('You are safe');
  expect([new Set(cues).size, cues[6]]).toEqual([6, 'You are safe']);
});

test('Sleepy Breath says each drowsy word for three breaths', async () => {
  const { build } = await open('sleep-breath');
  const cues = [0, 2, 3, 5, 18].map((cycle) => build(cycle, 0)[0].cue);
  expect(cues).toEqual(['Softly', 'Softly', 'Heavier now', 'Heavier now', 'Softly']);
});

test.each([
  { progress: 0, secs: [4, 6] },
  { progress: 0.425, secs: [5, 7.5] },
  { progress: 0.5, secs: [5.2, 7.8] },
  { progress: 0.85, secs: [6, 9] },
  { progress: 1, secs: [6, 9] },
])('Sleepy Breath takes $secs seconds at $progress of its way', async ({ progress, secs }) => {
  const { build } = await open('sleep-breath');
  expect(build(0, progress).map((step) => step.secs)).toEqual(secs);
});
