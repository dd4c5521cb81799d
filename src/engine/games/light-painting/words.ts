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
  const place = NIGHTS[film.land % NIGHTS.length];
  if (place === 'garden' && film.seconds > 6 && film.gone === 0) return 'Moths follow a slow hand. There is a lantern.';
  if (place === 'hilltop' && film.gone < 1) return film.seconds > 5 ? 'In one go, then.' : 'Five of the stars belong together.';
  if (place === 'roofs' && film.seconds > 6 && film.gone === 0) return 'The cat looks at the moon. There is no way up.';
  if (place === 'polar' && film.seconds > 6 && film.gone < 0.3) return 'They all look up. Paint them something.';
  if (place === 'castle' && film.seconds > 6 && film.gone < 1) return 'Something white does not keep still.';
  if (place === 'fair' && film.seconds > 6 && film.gone < 0.1) return 'Wheels like to be led round.';
  if (place === 'valley' && film.seconds > 6 && film.gone < 1) return 'Somebody waits. No train comes over dark rails.';
  if (place === 'camp' && film.seconds > 6 && film.gone < 1) return 'Dry wood. A quick hand might do.';
  if (place === 'lake' && film.seconds > 6 && film.gone === 0) return 'Somebody waits until the light keeps still.';
  if (place === 'oak' && film.seconds > 6 && film.gone < 1) return 'Some lights only come in the dark.';
  if (place === 'harbour' && film.gone > 0 && film.gone < 0.5) return 'Somebody out there counts along.';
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
      return `There is ${event.name}`;
    case 'wakes':
      return 'The lighthouse lights up by itself';
    case 'climbs':
      return 'A cat climbs up your light';
    case 'sits':
      return 'The cat sits on the moon';
    case 'smokes':
      return 'The wood begins to smoke';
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
    case 'closes':
      return 'The shutter closes';
  }
}
