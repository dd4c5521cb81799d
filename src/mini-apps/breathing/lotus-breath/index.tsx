import { usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { placeOf } from '@/kit/memory/likeness';
import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'A longer breath out than in. The lotus opens and folds with you.';

const HELP = `Breathe in as the petals open and out as they fold. There are no holds, just let one breath turn into the next.

When you feel settled, choose a slower pace. If it ever feels like too little air, go back to a quicker one.`;

const PACES = [
  { a: 4, c: 6 },
  { a: 5, c: 7 },
  { a: 6, c: 8 },
];
const CHOICES = PACES.map(({ a, c }, value) => ({ value, label: `${a} · ${c}` }));

const WORDS = {
  in: { label: 'Bloom', cue: 'Breathe in as the petals open' },
  out: { label: 'Fold', cue: 'Breathe out as they softly close' },
};

export default function LotusBreath() {
  const [chosen, choose] = usePersistentState('lotus-breath:pace', 0, placeOf(PACES.length));
  const pace = PACES[chosen];
  const { a, c } = pace;
  return (
    <BreathApp
      viz="lotus"
      ambient="forest-birds"
      heading={`Lotus · ${a} in · ${c} out`}
      about={ABOUT}
      help={HELP}
      build={() => simple(a, 0, c, 0, WORDS)}
      previewKey={String(chosen)}
      extra={<Choice label="Pace" options={CHOICES} value={PACES.indexOf(pace)} onChange={choose} />}
    />
  );
}
