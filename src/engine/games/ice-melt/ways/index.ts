import type { Thing } from '../looks';
import { bubbles } from './bubbles';
import { halve } from './halve';
import { join } from './join';
import { scarf } from './scarf';
import { slide } from './slide';
import { song } from './song';
import { splash } from './splash';
import { sun } from './sun';
import { tip } from './tip';
import type { Way } from './way';
import { years } from './years';

/** What else than warmth frees somebody. */
export const WAYS: Partial<Record<Thing, Way>> = {
  bottle: bubbles,
  penguin: scarf,
  butterfly: halve,
  snail: slide,
  star: tip,
  dinosaur: years,
  chameleon: sun,
  swan: join,
  robin: song,
  elephant: splash,
};
