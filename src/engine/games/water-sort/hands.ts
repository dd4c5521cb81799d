import type { Hand } from './glasses';
import { glassUnder, type Places } from './places';
import type { Player } from './play';

/** A finger that slips by less means a tap. */
const SLIP = 10;

type Grip = {
  id: number;
  glass: number;
  x: number;
  y: number;
  carried: boolean;
  /** It stood lifted already, so a tap sets it down. */
  up: boolean;
};

/** Taps lift and pour; a lifted glass may also be carried over another one. */
export function newHands(placesNow: () => Places, game: Player, hold: (hand?: Hand) => void) {
  const fingers = new Set<number>();
  let grip: Grip | undefined;

  const letGo = () => {
    if (grip?.carried) hold();
    grip = undefined;
  };

  const down = (id: number, x: number, y: number) => {
    fingers.add(id);
    if (fingers.size > 2) return letGo(); // a hand laid flat on the glass means nothing
    if (grip?.carried) return;
    const glass = glassUnder(placesNow(), x, y);
    const { glass: chosen } = game.lifted.getState();
    if (glass < 0) return game.lift(-1);
    if (glass !== chosen) game.touch(glass);
    // What was just poured into is not taken up by the same finger.
    if (game.lifted.getState().glass === glass) grip = { id, glass, x, y, carried: false, up: glass === chosen };
  };

  const move = (id: number, x: number, y: number) => {
    if (grip?.id !== id) return;
    if (!grip.carried && Math.hypot(x - grip.x, y - grip.y) < SLIP) return;
    grip.carried = true;
    const places = placesNow();
    const { glass } = grip;
    const under = glassUnder(places, x, y);
    const home = places.homes[glass];
    hold({ glass, x: home.x + x - grip.x, y: home.y + y - grip.y, over: game.fits(glass, under) ? under : -1 });
  };

  const up = (id: number, x: number, y: number) => {
    fingers.delete(id);
    if (grip?.id !== id) return;
    const { glass, carried, up: lifted } = grip;
    letGo();
    if (!carried) return lifted ? game.lift(-1) : undefined;
    if (!game.pour(glass, glassUnder(placesNow(), x, y))) game.lift(-1);
  };

  /** The system takes a finger away: nothing of what it began is done. */
  const cancel = (id: number) => {
    fingers.delete(id);
    if (grip?.id === id) letGo();
  };

  return { fingers: { down, move, up, cancel }, stop: letGo };
}
