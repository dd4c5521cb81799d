/*
 * Sets up breathing in four phases of equal length. The one saved number, `side`, goes into the
 * heading, the steps and the control that changes it, so they agree after each change.
 */
import { usePersistentState } from '@/kit';
import { within } from '@/kit/memory/likeness';
import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';
import { SecondsPerSide } from '../host/options';

const ABOUT = 'Four equal phases that steady your nervous system.';

const HELP = `Follow the dot around the square. Breathe in along the first side, hold along the second, breathe out along the third, and rest with empty lungs along the last.

Choose a side that feels comfortable. Three or four seconds are plenty to begin with, and a shorter side works just as well.`;

/**
 * Keyed by the kind of phase; `simple` gets them together with the lengths.
 */
const WORDS = {
  in: { cue: 'Slowly, through the nose' },
  hold: { cue: 'Soft and still at the top' },
  out: { cue: 'Gently, through the mouth' },
  rest: { cue: 'Rest at the bottom' },
};

export default function BoxBreathing() {
  // Starts at four seconds, which makes a round of sixteen. The length is passed on four times, so
  // no side can differ from the others.
  const [side, setSide] = usePersistentState('box-breathing:side', 4, within(1, 12));
  return (
    <BreathApp
      viz="box"
      ambient="space-drone"
      heading={`Box · ${side}-${side}-${side}-${side}`}
      about={ABOUT}
      help={HELP}
      build={() => simple(side, side, side, side, WORDS)}
      previewKey={String(side)}
      extra={<SecondsPerSide value={side} onChange={setSide} />}
    />
  );
}
