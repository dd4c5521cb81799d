import { GuidedApp } from '../guided/GuidedApp';
import type { GuidedStep } from '../guided/plan';
import type { GuidedSummary } from '../guided/useGuided';
import { WORLDS } from '../landscapes/worlds';
import { HeartArt } from './HeartArt';
import { useNames, withNames } from './names';
import { LOVING_KINDNESS, type Person } from './script';
import { WhoIsIt } from './WhoIsIt';

const ABOUT =
  'Warm wishes for yourself, someone you love, a stranger, someone difficult and every living being, while the light of a heart grows with each circle.';

const HELP = `This practice warms the way you meet people, yourself included. You silently repeat a few simple wishes, for one person after another.

Before each circle you may type a name or tap a suggestion. It is optional, and it stays on this device.

Read a wish, close your eyes and let it echo. Feeling nothing is normal, and so is resistance. You can pause, skip or end whenever you like.`;

/** Whom a step asks for. */
const ASKS: Readonly<Record<string, Person>> = { 'ask-loved': 'loved', 'ask-neutral': 'neutral', 'ask-difficult': 'difficult' };

export default function LovingKindness() {
  const [names, save] = useNames();
  const whoIsIt = ({ kind = '' }: GuidedStep) => {
    const person = ASKS[kind];
    return person && <WhoIsIt person={person} name={names[person]} onChange={(name) => save((now) => ({ ...now, [person]: name }))} />;
  };
  return (
    <GuidedApp
      script={() => LOVING_KINDNESS}
      lengths={[5, 10, 15]}
      defaultLength={10}
      ambient="wind-chimes"
      accent="#F5A3C7"
      deep="#D04E86"
      world={WORLDS['loving-kindness']}
      about={ABOUT}
      help={HELP}
      Art={HeartArt}
      keyboard
      format={(text) => withNames(text, names)}
      interactive={whoIsIt}
      continueLabel={() => 'Begin this circle'}
      result={({ completed }: GuidedSummary) => (completed ? FULL : PLANTED)}
    />
  );
}

const FULL = { title: 'Your heart is full', subtitle: 'Five circles of kindness. Let this warmth go with you.' };
const PLANTED = { title: 'Kindness planted', subtitle: 'Even a few kind wishes change the weather inside. Come back anytime.' };
