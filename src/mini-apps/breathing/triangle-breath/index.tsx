import { usePersistentState } from '@/kit';
import { within } from '@/kit/memory/likeness';
import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';
import { SecondsPerSide } from '../host/options';

const ABOUT = 'Three equal phases and no empty hold. Gentle on anxious days.';

const HELP = `Follow the comet of light along the three sides. Breathe in on the way up, hold on the way down from the peak, and breathe out along the base.

A longer side slows your breath. Change it whenever you like, comfort comes first.`;

const WORDS = {
  in: { cue: 'Rise up the first side' },
  hold: { cue: 'Glide down from the peak' },
  out: { cue: 'Release along the base' },
};

export default function TriangleBreath() {
  const [side, setSide] = usePersistentState('triangle-breath:side', 4, within(1, 12));
  return (
    <BreathApp
      viz="triangle"
      ambient="binaural-alpha"
      heading={`Triangle · ${side}-${side}-${side}`}
      about={ABOUT}
      help={HELP}
      build={() => simple(side, side, side, 0, WORDS)}
      previewKey={String(side)}
      extra={<SecondsPerSide value={side} onChange={setSide} />}
    />
  );
}
