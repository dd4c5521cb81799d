import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { leaveUnwatched } from './watched';

const TAG = 'ombri';
const wishes = { lit: 0, dark: 0 };
let lit = false;
let order: Promise<unknown> = Promise.resolve();

function wish(what: keyof typeof wishes) {
  const change = (by: number) => {
    wishes[what] += by;
    const next = wishes.lit > 0 && wishes.dark === 0;
    if (next === lit) return;
    lit = next;
    order = order.then(() => (next ? activateKeepAwakeAsync(TAG) : deactivateKeepAwake(TAG))).catch(() => {});
  };
  change(1);
  return () => change(-1);
}

/** Keeps the screen lit until the returned function is called. */
export const keepAwake = () => wish('lit');

/** Lets the screen go dark in its own time, whoever keeps it lit, until the returned function is called. Until then no time is counted. */
export function letScreenRest() {
  const light = wish('dark');
  const comeBack = leaveUnwatched();
  return () => {
    light();
    comeBack();
  };
}
