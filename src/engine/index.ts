import type { GameEngine } from '@/platform/engine.types';
import { loadGame } from './games';
import { obeyReset, readHost } from './inbox';
import { useOwnEngine } from './open';

let visits = 0;

/** Our own engine: it answers to the name of every game, and shows its own toy for those that are still to be made. */
export const ownEngine: GameEngine = {
  start() {
    loadGame('').catch(() => {}); // the first game tries again, and tells
  },
  open(name, top = 0, bottom = 0, dark = false, inbox = '') {
    if (!name) return useOwnEngine.setState({ game: undefined });
    obeyReset(inbox);
    const id = name.replaceAll('_', '-');
    useOwnEngine.setState({ game: { visit: ++visits, name, id, top, bottom, dark, inbox, host: readHost(inbox) } });
  },
  background: (paused) => useOwnEngine.setState({ paused }),
};
