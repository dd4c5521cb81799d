/*
 * Builds rounds of quick breaths that end in one slow recovery breath. The chosen speed sets `q`,
 * from which the steps, the pills and the help text all follow, while the recovery stays the same
 * at each speed.
 */
import { usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { placeOf } from '@/kit/memory/likeness';
import { short } from '@/kit/numbers/short';
import { type BreathStep, secsLabel } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

/**
 * The texts, the cues, the steps and the pills all read this count, so they change together.
 */
const COUNT = 20;

const ABOUT = `${COUNT} quick breaths through the nose, then one long breath to recover.`;

const NOTE = 'If you feel dizzy, stop and sit down. Skip it in pregnancy or with heart or blood-pressure concerns.';

/** `q` is the length of each quick phase, in seconds. */
const SPEEDS = [
  { name: 'Gentle', q: 1 },
  { name: 'Steady', q: 0.75 },
];
/**
 * The label gives the time of a whole breath, in and out: a `q` of 0.75 is shown as 1.5 seconds.
 */
const CHOICES = SPEEDS.map(({ name, q }, value) => ({ value, label: `${name} · ${secsLabel(2 * q)}` }));

const help = (
  q: number,
) => `Sit upright with loose shoulders. Breathe in and out through the nose from the belly, lightly, about one breath every ${short(2 * q)} seconds.

After the ${COUNT} quick breaths comes one slow one: fill up all the way, hold, let everything out, and then breathe as you like.

Stop at once if you feel dizzy. This breath is not for you during pregnancy, with heart trouble, high blood pressure or seizures, nor while you drive or are in water.`;

/**
 * `quiet` keeps the screen reader from announcing these steps, which follow each other faster than
 * they could be spoken. `n` counts from 1, for the cue.
 */
const quickBreath = (n: number, q: number): BreathStep[] => {
  const words = { label: 'Quick breaths', cue: `${n} of ${COUNT} · short and rhythmic`, quiet: true };
  return [
    { kind: 'in', secs: q, to: 0.62, ...words },
    { kind: 'out', secs: q, to: 0.12, ...words },
  ];
};

const RECOVERY: BreathStep[] = [
  { kind: 'in', secs: 4, label: 'Deep breath in', cue: 'Fill up slowly, all the way' },
  { kind: 'hold', secs: 6, label: 'Hold gently', cue: 'Feel the warmth spread' },
  { kind: 'out', secs: 6, label: 'Long breath out', cue: 'Slow and complete' },
  { kind: 'rest', secs: 5, label: 'Breathe normally', cue: 'Notice how you feel' },
];

/**
 * One round has 40 quick steps and 4 slow ones. At a `q` of 1 it lasts 40 + 21 = 61 seconds, at
 * 0.75 it lasts 30 + 21 = 51.
 */
const bellows = (q: number) => [...Array.from({ length: COUNT }, (_, i) => quickBreath(i + 1, q)).flat(), ...RECOVERY];

/**
 * Sums up a round for the intro, with the 40 quick steps as one entry of 40 or 30 seconds. The
 * other lengths repeat those of `RECOVERY` and have to be changed along with them.
 */
const pills = (q: number): BreathStep[] => [
  { kind: 'in', secs: 2 * q * COUNT, label: `${COUNT} quick` },
  { kind: 'in', secs: 4, label: 'Deep in' },
  { kind: 'hold', secs: 6 },
  { kind: 'out', secs: 6 },
  { kind: 'rest', secs: 5 },
];

/**
 * The 3 has to stay in, or `defaultLength` has to be given: `BreathApp` falls back to 3 when the
 * stored length is not in this list.
 */
const ROUNDS = [1, 2, 3];

export default function EnergizeBreath() {
  // What is stored is the place in `SPEEDS`, so another order there would change what a saved
  // choice means.
  const [chosen, choose] = usePersistentState('energize-breath:speed', 0, placeOf(SPEEDS.length));
  const speed = SPEEDS[chosen];
  const { q } = speed;
  return (
    <BreathApp
      viz="sun"
      ambient="forest-birds"
      heading={`Bellows · ${COUNT} + 1`}
      about={ABOUT}
      help={help(q)}
      warned
      note={NOTE}
      build={() => bellows(q)}
      pills={pills(q)}
      unit="rounds"
      lengths={ROUNDS}
      previewKey={String(chosen)}
      extra={<Choice label="Bellows speed" options={CHOICES} value={SPEEDS.indexOf(speed)} onChange={choose} />}
    />
  );
}
