import { usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { placeOf } from '@/kit/memory/likeness';
import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'A long hum on every breath out quiets a busy mind.';

const HELP = `Breathe in through the nose. Then keep your lips closed and hum all the way out, while the rings ripple across the meadow.

For more of it, close your eyes and cover your ears with your fingers: the hum fills your whole head.

Any pitch will do. A low one that needs no effort feels best.`;

const PACES = [
  { name: 'Short', a: 4, c: 6 },
  { name: 'Classic', a: 4, c: 8 },
  { name: 'Long', a: 5, c: 10 },
];
const CLASSIC = 1;
const CHOICES = PACES.map(({ name }, value) => ({ value, label: name }));

const WORDS = {
  in: { cue: 'Through the nose, lips gently closed' },
  out: { label: 'Hum…', cue: 'Mmmm, feel the buzz in your face' },
  rest: { label: 'Rest', cue: 'Notice the stillness' },
};

export default function HummingBee() {
  const [chosen, choose] = usePersistentState('humming-bee:pace', CLASSIC, placeOf(PACES.length));
  const pace = PACES[chosen];
  const { a, c } = pace;
  return (
    <BreathApp
      viz="rings"
      ambient="om"
      heading={`Bhramari · ${a} in · ${c} hum`}
      about={ABOUT}
      help={HELP}
      build={() => simple(a, 0, c, 1.5, WORDS)}
      previewKey={String(chosen)}
      extra={<Choice label={`Pace · ${a} s in · ${c} s hum`} options={CHOICES} value={PACES.indexOf(pace)} onChange={choose} />}
    />
  );
}
