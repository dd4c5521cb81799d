import { simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';

const ABOUT = 'The classic relaxing breath. New to it? Start with one minute.';

const HELP = `Rest the tip of your tongue behind your upper front teeth and leave it there. The orb grows as you breathe in, glows while you hold, and sinks as you let the air whoosh out.

If seven seconds are too long, let go earlier and wait for the next breath. Nothing is lost.

Should you feel light-headed, stop and breathe normally. It passes quickly.`;

const WORDS = {
  in: { cue: 'Quietly through the nose' },
  hold: { cue: 'Let the breath rest inside' },
  out: { label: 'Whoosh out', cue: 'Through the mouth, lips softly parted' },
};

const build = () => simple(4, 7, 8, 0, WORDS);

export default function Relax478() {
  return <BreathApp viz="orb" ambient="singing-bowl-drone" heading="4 · 7 · 8" about={ABOUT} help={HELP} build={build} defaultLength={1} />;
}
