/*
 * Sets up progressive muscle relaxation as a guided practice: it hands `GuidedApp` the script
 * builder, the figure, the texts and the looks, and holds no state of its own.
 */
import { GuidedApp } from '../guided/GuidedApp';
import { WORLDS } from '../landscapes/worlds';
import { MuscleArt } from './MuscleArt';
import { pmrScript } from './script';

const ABOUT = 'Tense one group of muscles for five seconds, then let it go for ten. After twelve groups you know better where you hold on.';

/**
 * The minutes named here follow the limits in `pmrScript`, 10 for a second round and 14 for the
 * rests, so they change together.
 */
const HELP = `It works by contrast: a muscle that was tight a moment ago lets go more deeply, and you feel it more clearly.

When the figure glows warm and the rings close in, tense that part of your body firmly, with about 70% of your strength. It should never hurt. When it turns cool and a ripple spreads, let go completely.

6 minutes is one round for each group, 10 minutes two. 14 minutes adds a quiet rest after each group. If something is injured, only imagine tensing it.`;

const SOUNDS = ['breath-in', 'breath-out'];

export default function ProgressiveMuscle() {
  return (
    <GuidedApp
      script={pmrScript}
      lengths={[6, 10, 14]}
      defaultLength={6}
      ambient="rain"
      accent="#BFD9A8"
      deep="#4F7A3C"
      world={WORLDS['progressive-muscle']}
      about={ABOUT}
      help={HELP}
      Art={MuscleArt}
      sounds={SOUNDS}
    />
  );
}
