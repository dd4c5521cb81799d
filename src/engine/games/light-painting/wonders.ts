import { growBean, grown, SPROUT } from './bean';
import { stepBell } from './bell';
import { FIR } from './fir';
import { stepSun } from './flowers';
import { isSinging, stepFrogs } from './frogs';
import type { Night, Wonder } from './night';
import { stepRocket } from './rocket';
import { stepShadow } from './shadow';
import { isPlaying, stepStreet, WINDOWS } from './street';
import { leapThrough, RINGS, STARS, stepLeaps, stepThrows, throwStar } from './tosses';

/** Lets a place go on for a moment. Says what has come true there, if anything has. */
export function stepWonder(night: Night, fromX: number, fromY: number, dt: number): Wonder | undefined {
  'worklet';
  const { torch } = night;
  switch (night.place.name) {
    case 'street':
      return stepStreet(night, fromX, fromY, dt) ? 'sings' : undefined;
    case 'pond':
      return stepFrogs(night, Math.hypot(torch.x - fromX, torch.y - fromY), dt) ? 'choir' : undefined;
    case 'sea':
      stepLeaps(night, dt);
      return undefined;
    case 'square':
      return stepThrows(night, dt) ? 'merry' : undefined;
    case 'pass':
      return stepBell(night, dt) ? 'peals' : undefined;
    case 'patch':
      return growBean(night, dt) ? 'blooms' : undefined;
    case 'launch':
      return stepRocket(night, dt) ? 'moons' : undefined;
    case 'barn':
      return stepShadow(night, dt) ? 'flees' : undefined;
    case 'field':
      return stepSun(night, dt) ? 'dawns' : undefined;
  }
}

/** The torch has gone out: what it has drawn or thrown may count. */
export function letGo(night: Night): Wonder | undefined {
  'worklet';
  if (night.stage !== 'open') return undefined;
  if (night.place.name === 'square') throwStar(night);
  return night.place.name === 'sea' && leapThrough(night, night.sweeps[night.sweeps.length - 1].points) ? 'dances' : undefined;
}

/** Whether somebody there is still about something. */
export function isAwake(night: Night) {
  'worklet';
  const { gone, beams, rises, beam, flights } = night;
  switch (night.place.name) {
    case 'street':
      return isPlaying(night);
    case 'pond':
      return isSinging(night);
    case 'sea':
    case 'square':
      return flights.length > 0;
    case 'pass':
      return flights.length > 0 || rises !== 0 || beam !== 0;
    case 'patch':
      return gone === 1 && beams < 1;
    case 'launch':
      return gone >= 0.5 && gone < 1;
    case 'barn':
      return gone > 0 && (gone < 1 || beams < 1);
    case 'field':
      return gone > 0 && (gone < 1 || night.quiet < 12);
  }
  return false;
}

/** After a sweep was taken back: what it had made is gone, too. */
export function shareLeft(night: Night, had: number) {
  'worklet';
  const { own, place } = night;
  if (had >= own.length) return;
  const share = (most: number) => {
    'worklet';
    own.length = had;
    night.gone = Math.min(1, had / 3 / most);
  };
  if (place.name === 'sea') share(RINGS);
  else if (place.name === 'square') share(STARS);
  else if (place.name === 'patch') {
    own.length = had;
    night.gone = grown(own);
  } else if (place.name === 'street' || place.name === 'field') {
    own.length = had;
    night.gone = 0;
  } else return;
  night.comes = night.gone;
  night.beams = 0;
  night.flights.length = 0;
}

/** For whoever can't lead them: all that a place waits for. */
export function sendAll(night: Night): Wonder | undefined {
  'worklet';
  const { own } = night;
  const came = (what: Wonder) => {
    'worklet';
    night.gone = 1;
    night.comes = 1;
    return what;
  };
  switch (night.place.name) {
    case 'street':
      for (const n of [0, 7, 14, 21, 16, 11]) own.push(WINDOWS[n].x, WINDOWS[n].y, 0);
      return came('sings');
    case 'pond':
      return came('choir');
    case 'sea':
      for (const x of [110, 206, 302]) {
        own.push(x, 330, 0.26);
        night.flights.push({ x, y: 330, size: 52, speedX: 0, speedY: 0, since: -0.005 * x });
      }
      return came('dances');
    case 'square':
      for (let n = 0; n < STARS; n++) own.push(FIR.x + (n % 2 ? 1 : -1) * (6 + 6 * n), FIR.top + 50 + 25 * n, 0.8);
      return came('merry');
    case 'pass':
      night.beam = 0.8;
      return came('peals');
    case 'patch':
      for (let n = 1; n <= 74; n++) own.push(SPROUT[0] + 50 * Math.sin(n / 9), SPROUT[1] - 18 - 4.2 * n, 0);
      return came('blooms');
    case 'launch':
      night.gone = Math.max(night.gone, 0.5);
      return undefined;
    case 'barn':
      return came('flees');
    case 'field':
      own[0] = 270;
      own[1] = 230;
      own[2] = 0;
      return came('dawns');
  }
}
