import type { BreathStep } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'Two breaths in and one long sigh out, to calm down quickly.';

const HELP = `Breathe in deeply until your lungs reach the dashed line, then top them up with one more short sniff. Let everything go in one long, slow sigh.

Even one or two of these can help. A minute is enough to feel a change, three are plenty.`;

const SIGH: BreathStep[] = [
  { kind: 'in', secs: 2.5, to: 0.72, label: 'Breathe in', cue: 'Deep, through the nose' },
  { kind: 'in', secs: 1, to: 1, label: 'Top it up', cue: 'One more short sniff' },
  { kind: 'out', secs: 6, label: 'Long sigh out', cue: 'Slowly through the mouth, let it all go' },
  { kind: 'rest', secs: 1.5, label: 'Pause', cue: 'Let the next breath come' },
];

const LENGTHS = [1, 2, 3];

export default function PhysiologicalSigh() {
  return (
    <BreathApp
      viz="lungs"
      ambient="wind"
      heading="Double inhale · long sigh"
      about={ABOUT}
      help={HELP}
      build={() => SIGH}
      lengths={LENGTHS}
      defaultLength={1}
    />
  );
}
