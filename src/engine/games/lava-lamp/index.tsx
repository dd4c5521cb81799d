import { useState } from 'react';
import { useInterval } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawLamp, freeLamp, paintLamp } from './art';
import { leaveLamp, moveLamp, touchLamp, warmGlass } from './hands';
import { knock } from './houses';
import { busyOn, FIRST, type Kept, type LampEvent, type Place, placeLamp } from './lamp';
import { afterWhile, fade, newLamp, resting, stepLamp, switchLamp } from './sim';
import { answer, LAMP_SOUNDS } from './sounds';
import { deedsFor, labelFor, lineFor, saidFor } from './words';

const GLOW_LAMP = {
  sounds: LAMP_SOUNDS,
  first: FIRST,
  place: placeLamp,
  busy: busyOn,
  paint: paintLamp,
  free: freeLamp,
  make: (kept: Kept, place: Place, still: boolean) =>
    newLamp(kept.at > 0 ? afterWhile(kept, (Date.now() - kept.at) / 1000) : kept, place, still),
  step: stepLamp,
  draw: drawLamp,
  rehearses: 0.2,
  hands: { down: touchLamp, move: moveLamp, up: leaveLamp, resting },
};

const DEEDS = { warm: warmGlass, knock };

/** Its last light fades so slowly that a picture every other second is enough. */
const FADES_MS = 2000;

/**
 * Lit, its wax rises, parts and meets, and gathers round a warm finger. Somebody moves in each evening; switched off, the wax lies in hills
 * with lit windows.
 */
export default function GlowLamp(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: LampEvent) => {
    answer(event, tell);
    const words = lineFor(event, newest.current);
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    if (event.what === 'kept') keep({ at: Date.now() });
    if (event.what === 'home' && event.first) tell.complete();
  };
  const { kept, newest, keep, act, tell, paused, stage, surface } = useToy(game, GLOW_LAMP, onEvent);
  useInterval(() => act(fade, FADES_MS / 1000), !paused && !kept.lit && kept.light > 0 ? FADES_MS : null);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={deedsFor(kept)}
        onAccessibilityAction={({ nativeEvent }) => act(DEEDS[nativeEvent.actionName as keyof typeof DEEDS] ?? switchLamp)}
      />
      <Said>{says}</Said>
      <Line>{line ?? (kept.evenings === 0 ? 'Touch the lamp.' : undefined)}</Line>
    </Stage>
  );
}
