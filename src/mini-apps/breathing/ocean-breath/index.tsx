import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'A gently narrowed throat makes each breath sound like the sea.';

const HELP = `To find the sound, breathe out as if to fog a mirror. Then close your lips and keep your throat just as it was.

Breathe with the tide: five seconds in, seven seconds out.

Keep it quiet. Only you need to hear it, and your throat should never feel tight.`;

const WORDS = {
  in: { label: 'Tide in', cue: 'Through the nose, a soft ocean sound in the throat' },
  out: { label: 'Tide out', cue: 'Let it roll out slowly, like a wave on sand' },
};

const build = () => simple(5, 0, 7, 0, WORDS);

export default function OceanBreath() {
  return (
    <BreathApp viz="ocean" ambient="ocean" heading="Ujjayi · 5 in · 7 out" about={ABOUT} help={HELP} build={build} defaultLength={5} />
  );
}
