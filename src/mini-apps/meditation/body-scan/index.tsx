/*
 * Hands the body scan's script, texts, colours and artwork to `GuidedApp`, which is given the same
 * steps whatever the length.
 */
import { GuidedApp } from '../guided/GuidedApp';
import { WORLDS } from '../landscapes/worlds';
import { ScanArt } from './ScanArt';
import { BODY_SCAN } from './script';

const ABOUT =
  'A slow journey of attention from your toes to the crown of your head. Follow the glow, rest wherever it lands, and let each part soften in turn.';

const HELP = `Settle comfortably, lying down or sitting. Choose a length and a sound, and press Begin. The light moves up the body from the feet to the head: read each line, and close your eyes if you wish. A bell marks each new place.

You can pause at any time, or skip ahead with the next button. Sessions of ten and fifteen minutes visit more places, with longer silences.

If a place feels bad, leave it out. Open your eyes, and look for five things that are blue.`;

/**
 * The default stands before the spread, so a step's own bell, such as the bowl at the start and
 * the end, replaces it. This is what makes the help's promise of a bell at each new place hold.
 */
const STEPS = BODY_SCAN.map((step) => ({ bell: 'bell-soft', ...step }));

export default function BodyScan() {
  return (
    <GuidedApp
      script={() => STEPS}
      lengths={[5, 10, 15]}
      defaultLength={10}
      ambient="singing-bowl-drone"
      accent="#F6C38A"
      deep="#A85A22"
      world={WORLDS['body-scan']}
      about={ABOUT}
      help={HELP}
      Art={ScanArt}
    />
  );
}
