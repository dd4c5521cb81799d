import { counted } from '@/kit/numbers/counted';
import type { Film } from './kept';
import { type Land, NIGHTS, PLACES, STANDS } from './looks';
import type { NightEvent } from './night';

/** How long a film has to be exposed until the stars have moved. */
const LONG = 70;

export const landOf = ({ land }: Film): Land => PLACES[NIGHTS[land % NIGHTS.length]];
const foundIn = (film: Film) => landOf(film).things.flatMap(([name], n) => (film.found[n] ? name : []));

export function beginning(film: Film, drewInAir: boolean) {
  if (!film.sweeps.length) return film.land === 0 ? 'It is dark. There is a torch.' : undefined;
  if (film.land === 0 && foundIn(film).length > 2 && !drewInAir) return 'Wave it in the air, too.';
  if (film.land === 0 && film.seconds > 14) return 'Close the shutter when you have seen enough.';
}

/** One dry line about what is in the photograph. */
export function caption(film: Film) {
  const seen = foundIn(film).length;
  switch (NIGHTS[film.land % NIGHTS.length]) {
    case 'coast':
      if (film.woken) return 'The lighthouse had only been asleep.';
      break;
    case 'snow':
      if (film.stands === STANDS.length) return 'There is only one snowman.';
      if (film.stands > 1) return 'He says he never moved.';
      break;
    case 'pasture':
      if (film.gone === 1) return 'It only needed some warmth.';
      if (film.gone > 0.2) return 'It got as far as that.';
      break;
    case 'hilltop':
      if (film.gone === 1) return 'The Deck Chair. Best seen lying down.';
      break;
    case 'garden':
      if (film.gone === 1) return 'Six moths, and no electricity.';
      if (film.gone > 0) return 'The others are still looking for it.';
      break;
    case 'harbour':
      if (film.gone === 1) return 'They only wanted to know who it was.';
      if (film.gone > 0) return 'Somebody out there can count.';
      break;
    case 'roofs':
      if (film.gone === 1) return 'It was not as far as it looked.';
      break;
    case 'polar':
      if (film.gone === 1) return 'They had waited for it all winter.';
      break;
    case 'castle':
      if (film.gone === 1) return 'It only wanted to be looked at.';
      break;
    case 'fair':
      if (film.gone === 1) return 'One more round, and then home.';
      break;
    case 'valley':
      if (film.gone === 1) return 'It only had to see the rails.';
      break;
    case 'camp':
      if (film.gone === 1) return 'Nobody said that it takes a match.';
      break;
    case 'oak':
      if (film.gone === 1) return 'They shine best when you do not.';
      break;
    case 'lake':
      if (film.gone === 1) return 'It came for the light, not for bread.';
      if (seen) return 'Half of it is water.';
      break;
    case 'sea':
      if (film.gone === 1) return 'They would have jumped without you. Not as well.';
      if (film.gone > 0) return 'It only looks difficult.';
      break;
    case 'street':
      if (film.gone === 1) return 'Nobody asked them to keep it down.';
      if (film.own) return 'Somebody is always still awake.';
      break;
    case 'square':
      if (film.gone === 1) return 'Nobody had to fetch a ladder.';
      if (film.gone > 0) return 'It is early in the year for it.';
      break;
    case 'barn':
      if (film.gone === 1) return 'A very small mouse. Well lit.';
      break;
    case 'pass':
      if (film.gone === 1) return 'It was heard two valleys away.';
      if (film.gone > 0) return 'The cow has looked up.';
      break;
    case 'patch':
      if (film.gone === 1) return 'It went wherever you went.';
      if (film.gone > 0) return 'It will go on without you. Slowly.';
      break;
    case 'launch':
      if (film.gone === 1) return 'One small step for a bear.';
      break;
    case 'field':
      if (film.gone === 1) return 'The hens will never let him forget it.';
      break;
    case 'pond':
      if (film.gone === 1) return 'They had only been missing a conductor.';
      if (film.gone > 0) return film.gone > 0.5 ? 'They know one more.' : 'They know two more.';
      break;
    case 'bear':
      if (film.found[0]) return 'It did not wake up.';
      if (film.found[2]) return 'Hills do not have ears.';
  }
  if (film.seconds > LONG) return 'Long enough for the stars to move.';
  return seen ? 'The rest is still in the dark.' : 'Night, from close up.';
}

export function labelFor(film: Film) {
  const found = foundIn(film);
  const seen = found.length ? ` with ${found.join(', ')}` : '';
  if (film.taken) return `Photograph${seen}`;
  return film.sweeps.length ? `Night${seen}, ${counted(film.sweeps.length, 'sweep')} of light` : 'Darkness, a moon, and a torch';
}

export function heard(event: NightEvent) {
  switch (event.what) {
    case 'found':
      return `There ${/^(?!an? ).*s$/.test(event.name) ? 'are' : 'is'} ${event.name}`;
    case 'wakes':
      return 'The lighthouse lights up by itself';
    case 'climbs':
      return 'A cat climbs up your light';
    case 'sits':
      return 'The cat sits on the moon';
    case 'burns':
      return 'The fire burns';
    case 'waves':
      return 'A small ghost comes and waves';
    case 'veils':
      return 'Northern lights hang over the ice';
    case 'rounds':
      return 'The big wheel turns, with all its lights';
    case 'arrives':
      return 'The train is here';
    case 'swims':
      return 'A swan swims into the light';
    case 'dare':
      return 'All glow-worms shine again';
    case 'flies':
      return 'The balloon flies';
    case 'shows':
      return 'Five stars are a deck chair';
    case 'settles':
      return 'A moth flies into the lantern';
    case 'glows':
      return 'The lantern is full of moths, and shines';
    case 'answers':
      return 'A ship flashes back';
    case 'lands':
      return 'The ship is here';
    case 'steps':
      return 'Steps in the snow';
    case 'breathes in':
      return 'Something large breathes';
    case 'leaps':
      return 'A dolphin leaps';
    case 'dances':
      return 'Three dolphins leap through your rings';
    case 'plays':
      return event.again ? undefined : 'A window lights up';
    case 'sings':
      return 'The house plays its windows like a song';
    case 'hangs':
      return event.nth ? `A star hangs on the fir, ${event.nth}` : undefined;
    case 'merry':
      return 'All of the fir shines';
    case 'shivers':
      return 'The cat sees how large the mouse is';
    case 'flees':
      return 'The cat runs away';
    case 'tolls':
      return 'The bell rings';
    case 'peals':
      return 'The bell rings far over the valleys';
    case 'blooms':
      return 'The bean blooms';
    case 'smokes':
      return 'Something begins to smoke';
    case 'lifts':
      return 'The rocket flies';
    case 'moons':
      return 'The rocket stands on the moon';
    case 'stirs':
      return 'The flowers lift their heads';
    case 'dawns':
      return 'A cock crows: he takes your light for the sun';
    case 'repeats':
      return 'The frogs know another song';
    case 'choir':
      return 'All frogs sing';
    case 'closes':
      return 'The shutter closes';
  }
}
