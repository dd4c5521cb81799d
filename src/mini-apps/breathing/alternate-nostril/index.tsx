/*
 * Sets up breathing through one nostril at a time, in a rhythm the user picks and the app
 * remembers. The saved choice is a place in `RHYTHMS`; the rhythm found there gives the heading,
 * the label of the choice and, through `round`, the six steps that `BreathApp` gets from `build`.
 */
import { usePersistentState } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { placeOf } from '@/kit/memory/likeness';
import type { BreathStep } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'Settles a busy mind. In on the left, out on the right, then in on the right and out on the left.';

const HELP = `Hold your right hand to your face. The thumb closes the right nostril, the ring finger the left one. Touch lightly, it needs no pressure.

The face on the screen is your mirror. The glowing channel shows where the air flows, the finger pad which side to close.

If one side is blocked, take only as much air as it allows, or only imagine the switch.`;

/**
 * Seconds to breathe in, hold and breathe out. A round uses each twice, once per side: Balanced
 * takes 2 × (4 + 4 + 6) = 28 seconds. What is saved is the place in this list, so another order
 * would give users a rhythm they did not choose.
 */
const RHYTHMS = [
  { name: 'Gentle', a: 4, b: 2, c: 6 },
  { name: 'Balanced', a: 4, b: 4, c: 6 },
  { name: 'Deep', a: 5, b: 5, c: 8 },
];
/**
 * The place of Balanced in `RHYTHMS`, used until something else is chosen. It has to move along
 * with that entry.
 */
const BALANCED = 1;
const CHOICES = RHYTHMS.map(({ name }, value) => ({ value, label: name }));

/** The face on the screen tells the closed nostril by the place of a phase among these six. */
const round = ({ a, b, c }: (typeof RHYTHMS)[number]): BreathStep[] => [
  { kind: 'in', secs: a, label: 'In · left', cue: 'Thumb closes your right nostril' },
  { kind: 'hold', secs: b, label: 'Hold', cue: 'Ring finger closes the left as well' },
  { kind: 'out', secs: c, label: 'Out · right', cue: 'Lift the thumb, release through the right' },
  { kind: 'in', secs: a, label: 'In · right', cue: 'Stay here, breathe in through the right' },
  { kind: 'hold', secs: b, label: 'Hold', cue: 'Thumb closes the right again' },
  { kind: 'out', secs: c, label: 'Out · left', cue: 'Lift the ring finger, out through the left' },
];

export default function AlternateNostril() {
  const [chosen, choose] = usePersistentState('alternate-nostril:ratio', BALANCED, placeOf(RHYTHMS.length));
  // The very object from the list, not a copy: `indexOf` below compares by identity and would give
  // -1 for a copy.
  const rhythm = RHYTHMS[chosen];
  const { a, b, c } = rhythm;
  return (
    <BreathApp
      viz="nostril"
      ambient="om"
      heading={`Nadi Shodhana · ${a}-${b}-${c}`}
      about={ABOUT}
      help={HELP}
      build={() => round(rhythm)}
      defaultLength={5}
      previewKey={String(chosen)}
      extra={
        <Choice label={`Rhythm · ${a} in · ${b} hold · ${c} out`} options={CHOICES} value={RHYTHMS.indexOf(rhythm)} onChange={choose} />
      }
    />
  );
}
