import type { BreathStep } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'A breath to wind down with. It slows while the screen grows darker.';

const HELP = `Lie down, get comfortable and breathe with the moon.

You start with four seconds in and six out. Little by little the breath lengthens to six in and nine out, and the scene dims with it.

If you fall asleep on the way, all the better.`;

const DROWSY = ['Softly', 'Heavier now', 'Let the day go', 'Sinking into the bed', 'Nothing to do', 'Drifting'];

/** A share of the session after which the breath is as long as it gets. */
const SETTLED = 0.85;

const toTenth = (secs: number) => Math.round(secs * 10) / 10;

function build(cycle: number, progress: number): BreathStep[] {
  const slower = Math.min(1, progress / SETTLED);
  return [
    { kind: 'in', secs: toTenth(4 + 2 * slower), label: 'Breathe in', cue: DROWSY[Math.floor(cycle / 3) % DROWSY.length] },
    { kind: 'out', secs: toTenth(6 + 3 * slower), label: 'Breathe out', cue: 'Slow and long' },
  ];
}

const PILLS: BreathStep[] = [
  { kind: 'in', secs: 4, value: '4 → 6s' },
  { kind: 'out', secs: 6, value: '6 → 9s' },
];

const LENGTHS = [5, 10, 15, 20];

export default function SleepBreath() {
  return (
    <BreathApp
      viz="moon"
      ambient="night-crickets"
      heading="Sleepy · 4/6 → 6/9"
      about={ABOUT}
      help={HELP}
      build={build}
      pills={PILLS}
      lengths={LENGTHS}
      defaultLength={10}
      dim
    />
  );
}
