import { type ReactNode, useState } from 'react';
import { AreaContext, type PlayArea, useArea } from '../frame/area';

/** The size of a scene that stays while a keyboard takes room below it. */
export const steadied = (held: PlayArea, now: PlayArea): PlayArea => (now.width !== held.width || now.height > held.height ? now : held);

/**
 * Around a whole screen whose scene must not move when the keyboard opens: `useArea`, `useArt` and `useScene` get the steady size
 * there, and a `Backdrop` crops the picture. Inside the screen's `Shell` the size is the real one again, for words and buttons; a part
 * there that needs the steady size stands in another `SteadyArea`.
 */
export function SteadyArea({ children }: { children: ReactNode }) {
  const area = useArea();
  const [held, setHeld] = useState(area);
  const steady = steadied(held, area);
  if (steady !== held) setHeld(steady);
  return <AreaContext.Provider value={steady}>{children}</AreaContext.Provider>;
}
