import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { put } from '../../shared/atlas/batch';
import type { PopcornArt } from './art';
import { kindOf, LOOKS, type World } from './world';

/** Seconds until they have played, and bow. */
const PLAYS = 7;

/**
 * What is on tonight, as shadows around the middle of the screen. Each evening shows another film, and whoever was lifted out last has
 * the lead.
 */
export function putFilm({ showing, star, still, startled, round }: World, { batch, cuts }: PopcornArt, x: number, y: number) {
  'worklet';
  const t = still ? PLAYS : Math.max(0, showing - 2);
  const [lead, friend] = star === LOOKS.duck ? [LOOKS.duck, LOOKS.rabbit] : [LOOKS.rabbit, LOOKS.duck];
  const jump = still ? 0 : 4 * startled * (1 - startled);
  const bow = smoothstep(PLAYS, PLAYS + 0.6, t) * (1 - smoothstep(PLAYS + 1.2, PLAYS + 1.8, t));
  const act = (look: number, at: number, up: number, size: number, turn = 0) => {
    'worklet';
    put(batch, cuts[look], size, turn + (at < 0 ? 0.42 : -0.42) * bow, 42, 78, x + at, y + 84 - up - 34 * jump);
  };
  const walk = (from: number, to: number, since: number, seconds: number) => {
    'worklet';
    return lerp(from, to, smoothstep(since, since + seconds, t));
  };
  const hop = (since: number, seconds: number) => {
    'worklet';
    return t < since || t > since + seconds ? 0 : 26 * Math.abs(Math.sin(5.2 * (t - since)));
  };
  switch (kindOf(round)) {
    case 'sugar': {
      // They meet, and can't get apart any more.
      const pull = t > 3.6 && t < 6.6 ? Math.abs(Math.sin(2.1 * (t - 3.6))) ** 3 : 0;
      act(lead, walk(-190, -27, 0, 3) - 34 * pull, hop(0, 3), 1.5, -0.3 * pull);
      return act(friend, walk(190, 30, 0.6, 2.6) + 34 * pull, hop(0.6, 2.6), 1.3, 0.3 * pull);
    }
    case 'catch': {
      // A number with three flakes.
      act(lead, -84, 0, 1.4, 0.1 * Math.sin(6 * t));
      act(friend, 84, 0, 1.25, -0.1 * Math.sin(6 * t + 1));
      if (still || t > PLAYS - 0.4) return;
      for (let n = 0; n < 3; n++) {
        const way = (0.62 * t + n / 3) % 1;
        const there = Math.floor(0.62 * t + n / 3) % 2 ? 1 - way : way;
        put(batch, cuts[n], 0.42, 5 * t + n, 42, 42, x + lerp(-66, 66, there), y + 22 - 78 * 4 * way * (1 - way) * 0.9);
      }
      return;
    }
    case 'cob': {
      // A parade, and the last one is late.
      act(lead, walk(-200, 84, 0, 6), hop(0, 6), 1.35);
      for (let n = 0; n < 4; n++) {
        const late = n === 3 ? 1.4 : 0.2 * n;
        act(friend, walk(-250 - 30 * n, 30 - 38 * n, late, n === 3 ? 4.8 : 6), 0.5 * hop(late, n === 3 ? 4.8 : 6), 0.56);
      }
      return;
    }
    case 'fog': {
      // Somebody comes nearer. Much too near; so a few steps back.
      const near = smoothstep(0.4, 5, t) ** 2;
      const back = smoothstep(5.4, 6.8, t);
      return act(
        lead,
        0,
        34 * (1 - near) + hop(0.4, 4.4) * (0.2 + near) * 0.6,
        lerp(lerp(0.2, 3.4, near), 1.6, back),
        0.05 * Math.sin(7 * t) * (1 - back),
      );
    }
    case 'giant': {
      // One who is alone, until somebody drops in.
      const falls = smoothstep(3.4, 4, t) ** 2;
      const lands = t > 4 ? Math.exp(-3 * (t - 4)) * Math.sin(15 * (t - 4)) : 0;
      act(lead, walk(-190, 0, 0, 3), hop(0, 3), 1.5, 0.1 * lands);
      return act(friend, clamp(6 * lands, -8, 8), lerp(260, 104, falls) + 8 * lands, 1, 0.3 * lands);
    }
    default:
      act(lead, walk(-190, -44, 0, 3.6), hop(0, 3.6), 1.5, 0.06 * Math.sin(5.2 * t) * (t < 3.6 ? 1 : 0));
      return act(friend, walk(200, 58, 2, 3.6), hop(2, 3.6), 1.2);
  }
}
