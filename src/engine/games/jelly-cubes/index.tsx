import { useCallback, useEffect, useRef, useState } from 'react';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import { useTimers } from '@/kit/time/timers';
import { onShake } from '@/kit/touch/shake';
import type { OpenGame } from '../../open';
import { useHeardAtOnce } from '../../shared/rest/useHeardAtOnce';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawJelly, freeJelly, paintJelly } from './art';
import { FIRST, HALVES, type JellyEvent, type Kept, MOST, newWorld, placeJelly } from './cubes';
import { knock, leaveJelly, moveJelly, touchJelly } from './hands';
import { resting, stepJelly } from './sim';
import { answer, JELLY_SOUNDS } from './sounds';
import { labelFor, lineFor, somersaults } from './words';

const HANDS = { down: touchJelly, move: moveJelly, up: leaveJelly, resting };
/** As long as a finger presses that nobody sees. */
const PRESS_MS = 700;

/** Soft cubes on a plate. Press the lowest, and those on top fly up, turn over and come down again. */
export default function JellyCubes(game: OpenGame) {
  const area = useArea();
  const { dark, host } = game;
  const { paused, complete, best, ...tell } = useGame(game);
  const [first, keep] = useKept<Kept>(game, FIRST);
  const kept = useRef(first);
  const [tower, setTower] = useState({ cubes: first.cubes, calm: true });
  const [line, setLine] = useState(
    first.leaps === 0 && first.cubes === FIRST.cubes ? 'Press the big cube right down, then let go.' : undefined,
  );
  const [says, setSays] = useState('');
  const played = useRef(false);
  const { after } = useTimers();
  useSounds(JELLY_SOUNDS);

  const [place] = useState(() => placeJelly(area, game.top, game.bottom)); // in a window of another size a game opens anew
  const art = useArt(
    useCallback((size: PlayArea, pixelRatio: number) => paintJelly(dark, place, size, pixelRatio), [dark, place]),
    freeJelly,
  );

  const onEvent = (event: JellyEvent) => {
    answer(event, tell, after);
    if (event.what === 'changed') {
      kept.current = event.kept;
      keep(event.kept);
    }
    if (event.what === 'poke') played.current = true;
    if (event.what === 'landed' && event.turns > event.before) best({ score: event.turns });
    const words = lineFor(event, kept.current);
    if (words) setLine(words);
    else if (event.what === 'landed') setSays(`${somersaults(event.turns)}.`);
    if (event.what === 'poke' || event.what === 'calm') setTower({ cubes: kept.current.cubes, calm: event.what === 'calm' });
    if (event.what !== 'calm' || !played.current || kept.current.cubes < MOST) return;
    played.current = false;
    complete();
  };
  const make = () => newWorld(first, place, host.reduce_motion, 1 + Math.floor(4e9 * Math.random()));
  const hands = useHeardAtOnce(HANDS, onEvent);
  const { act, picture, gesture } = useRestingScene(make, stepJelly, drawJelly, hands, { art, paused, onEvent });
  useEffect(() => (paused ? undefined : onShake(() => act(knock))), [paused, act]);

  /** For those who do not see where to press. */
  const press = (aside: number) => {
    act(touchJelly, -1, place.x + aside * HALVES[0] * place.scale, place.y - HALVES[0] * place.scale);
    after(PRESS_MS, () => act(leaveJelly, -1));
  };

  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={art && ((canvas) => drawJelly(canvas, newWorld(kept.current, place, true), area, art))}
    >
      <Surface
        gesture={gesture}
        picture={picture}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(tower.cubes, tower.calm)}
        accessibilityActions={PRESSES}
        onAccessibilityAction={({ nativeEvent }) => press(nativeEvent.actionName === 'aside' ? 0.5 : 0)}
      />
      <Line>{line}</Line>
      <Said>{says}</Said>
    </Stage>
  );
}

const PRESSES = [
  { name: 'activate', label: 'Press the lowest, and let go' },
  { name: 'aside', label: 'Press it a little off-centre' },
];
