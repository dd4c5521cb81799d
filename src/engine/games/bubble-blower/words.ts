import { type BubbleEvent, type Kept, kindOf } from './world';

/** What a visit is about, until the first bubble flies. */
export function firstLine({ round, over }: Kept) {
  if (over) return undefined;
  switch (kindOf(round)) {
    case 'day':
      return 'Draw the wand slowly through the air.';
    case 'twins':
      return 'Two rings. Draw slowly, and two bubbles stay together.';
    case 'evening':
      return 'No wind tonight. Tap a lantern, and the bubble goes there.';
    case 'frost':
      return 'It is freezing. Blow a large one, and wait.';
    case 'chain':
      return 'Draw the wand quickly. They hold hands today.';
    case 'sock':
      return 'A wider wand. Blow a large one up into a sock.';
  }
}

export function lineFor(event: BubbleEvent, { round, over }: Kept, first: boolean) {
  switch (event.what) {
    case 'born':
      return first && round === 0 && event.size > 0.35 ? 'Swipe the air to blow it along, as far as the wall.' : undefined;
    case 'brushed':
      return round === 0 ? 'Swipe down: it slips through under the washing.' : undefined;
    case 'landed':
      // There it waits for the ice.
      if (kindOf(round) === 'frost') return undefined;
      return kindOf(round) === 'evening' ? 'Tap the next lantern. Grass makes it dry.' : 'Swipe it up again. Grass makes it dry.';
    case 'pricked':
      return kindOf(round) === 'evening'
        ? 'Let it rise at the lantern before the cactus.'
        : 'Swipe up before the cactus. It only wants to cuddle.';
    case 'flown':
      return event.seconds > 25 && !over ? 'It just got old. Bubbles do.' : undefined;
    case 'twitter':
      return 'Swallows need room. Keep to the middle.';
    case 'frozen':
      return 'Frozen. Carry it on the wand, over the wall.';
    case 'sock':
      return 'One sock on board.';
    case 'moonburst':
      return over ? undefined : 'Yesterday’s moon. It was a bubble, too.';
  }
}

/** A dry line below the moon. */
export function endOf({ round, sock }: Kept) {
  switch (kindOf(round)) {
    case 'day':
      return 'It went on rising. Somebody has to be the moon.';
    case 'twins':
      return 'The other one still thinks they are a pair.';
    case 'evening':
      return 'From lamp to lamp, and then the last one up.';
    case 'frost':
      return 'A moon of ice. It will melt by breakfast.';
    case 'chain':
      return 'The street has seen a caterpillar. It will be in the paper.';
    case 'sock':
      return sock ? 'The other sock will hear about this.' : 'The sock stayed at home. It waves.';
  }
}

/** For those who can't see it. */
export function labelFor({ round, over }: Kept) {
  if (over) return 'Night over the street. Your bubble has become the moon';
  const more = {
    day: '',
    twins: ', and a wand with two rings',
    evening: ' in the evening, with lanterns',
    frost: ' on a frosty day',
    chain: ', where bubbles hold hands',
    sock: ', and a wide wand',
  };
  return `A garden with soap bubbles${more[kindOf(round)]}. Far off there is a wall, and a street`;
}

export function saidFor(event: BubbleEvent) {
  switch (event.what) {
    case 'flown':
      return `It has flown for ${Math.round(event.seconds)} seconds.`;
    case 'pricked':
      return 'The cactus has burst it.';
    case 'sock':
      return 'A sock flies along inside.';
    case 'hat':
      return 'The sock lands on somebody’s head.';
    case 'over':
      return 'Over the wall! People look up.';
  }
}
