import { type Kept, kindOf, type SparklerEvent } from './world';

/** What comes first, each evening anew. */
export function firstLine({ evening, over }: Kept) {
  if (over) return undefined;
  if (evening === 0) return 'Hold the tip in the candle’s flame.';
  return 'Light one at the candle.';
}

/** What the evening has for a hand that has fire. */
function invitation(evening: number) {
  switch (kindOf(evening)) {
    case 'first':
      return evening === 0 ? 'Now write something in the air.' : undefined;
    case 'lanterns':
      return 'Hold the tip over each lantern, steadily.';
    case 'mist':
      return 'Mist. What you write hangs in it for a minute.';
    case 'turns':
      return 'He begins tonight. Add a stroke, on either side.';
    case 'fish':
      return 'Draw a ring over the water.';
    case 'guest':
      return 'His light is out. He has seen yours.';
  }
}

export function lineFor(event: SparklerEvent, { evening, burned }: Kept) {
  switch (event.what) {
    case 'catch':
      return invitation(evening);
    case 'comes':
      return 'He has a sparkler, but no fire. Hold your tip to his.';
    case 'leaps':
      return burned < 2 ? 'The next one lights itself. To end the evening, pinch out the candle.' : undefined;
    case 'pinched':
      return '';
  }
}

/** A dry line in the dark. */
export function endOf({ evening, gave }: Kept) {
  switch (kindOf(evening)) {
    case 'first':
      return 'His went out a moment after yours. He is polite.';
    case 'lanterns':
      return 'Three lanterns will find their own way to bed.';
    case 'mist':
      return 'By morning nobody can read it.';
    case 'turns':
      return 'Somewhere over the lake it is still flapping.';
    case 'fish':
      return 'The fish will tell it at home. Nobody will believe a word.';
    case 'guest':
      return gave ? 'He rowed home with fire. The hut is warm.' : 'He knows the way in the dark. There are matches in his hut.';
  }
}

/** For those who can't see it. */
export function labelFor({ evening, over }: Kept, burning: boolean) {
  if (over) return 'A lake at night, full of stars. A lamp is lit on the far shore';
  const more = { first: '', lanterns: ', three paper lanterns on the water', mist: ', in mist', turns: '', fish: '', guest: '' };
  return `A jetty by a lake${more[kindOf(evening)]}. ${burning ? 'Your sparkler burns' : 'A candle, and sparklers in a pot'}`;
}

export function saidFor(event: SparklerEvent) {
  switch (event.what) {
    case 'catch':
      return 'It burns.';
    case 'written':
      return 'Written. Across the lake, somebody writes it back.';
    case 'lantern':
      return `${event.lit} of 3 lanterns lit.`;
    case 'flies':
      return 'What you drew together has wings now. It flies off over the lake.';
    case 'through':
      return 'A fish jumps through your ring.';
    case 'gives':
      return 'His sparkler burns, too.';
    case 'night':
      return 'His light has gone out. A lamp is lit in his hut.';
  }
}
