import type { BreathStep } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'For moments of panic. It starts at once: breathe out twice as long as you breathe in.';

const HELP = `Breathe with the heart: in as it grows, out as it softens. That is all there is to do.

If eight seconds are too long, breathe out for as long as you can. Every slow breath out counts.

If the panic does not ease, you don’t have to sit through it alone. Reach out to someone you trust, or call your local emergency number.`;

const REASSURANCES = [
  'You are safe',
  'This will pass',
  'Feel your feet on the floor',
  'Slower than the last one',
  'You are doing well',
  'Let your shoulders drop',
];

const build = (cycle: number): BreathStep[] => [
  { kind: 'in', secs: 4, label: 'Breathe in', cue: REASSURANCES[cycle % REASSURANCES.length] },
  { kind: 'out', secs: 8, label: 'Breathe out', cue: 'Long and slow' },
];

const LENGTHS = [2, 3, 5];

export default function SosBreath() {
  return (
    <BreathApp
      viz="heart"
      ambient="rain"
      heading="Calm SOS · 4 in · 8 out"
      about={ABOUT}
      help={HELP}
      build={build}
      lengths={LENGTHS}
      defaultLength={2}
      autoStart={2}
      lead={false}
      big
    />
  );
}
