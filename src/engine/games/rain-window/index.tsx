import { useRef, useState } from 'react';
import { useAmbient } from '@/kit/sound/sound';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawRain, freeRain, paintRain } from './art';
import { feed, leaveRain, moveRain, touchRain } from './hands';
import { busyOn, placeWindow } from './places';
import { FIRST, LEAF, NOTHING, PETAL } from './showers';
import { rainAgain, resting, stepRain } from './sim';
import { answer, RAIN_SOUNDS } from './sounds';
import { BEFORE, ending, labelFor, raceLine, saidOf } from './words';
import { newRain, type RainEvent } from './world';

const RAIN_WINDOW = {
  sounds: RAIN_SOUNDS,
  first: FIRST,
  place: placeWindow,
  busy: busyOn,
  paint: paintRain,
  free: freeRain,
  make: newRain,
  step: stepRain,
  draw: drawRain,
  hands: { down: touchRain, move: moveRain, up: leaveRain, resting },
};

/** Drops on a misty window. Two of them race, one may be fed, and when one was down twice the rain stops: then one sees who stood out there. */
export default function RainWindow(game: OpenGame) {
  const { after } = useTimers();
  const [says, setSays] = useState('');
  const most = useRef(0);
  const onEvent = (event: RainEvent) => {
    answer(event, tell, after);
    const said = saidOf(event);
    if (said) setSays(said);
    if (event.what !== 'sill' || !event.led) return;
    if (most.current === 0) tell.complete();
    if (event.drunk > most.current) tell.best({ score: event.drunk });
    most.current = Math.max(most.current, event.drunk, 1);
  };
  const { kept, keep, place, act, tell, paused, stage, surface } = useToy(game, RAIN_WINDOW, onEvent);
  const { pane } = place;
  const { sound } = game.host;
  useAmbient(
    !sound || paused || !stage.ready ? undefined : kept.clear ? (game.dark ? 'night-crickets' : 'forest-birds') : 'rain-roof',
    kept.clear ? 0.2 : 0.32,
  );

  const racing = kept.drops.some(({ 3: carries }) => carries !== NOTHING);
  const next = () => {
    keep({ shower: kept.shower + 1, clear: false, drops: [], down: [0, 0] });
    act(rainAgain);
  };
  const spots = racing
    ? [
        { label: 'Feed the drop with the petal', carries: PETAL },
        { label: 'Feed the drop with the leaf', carries: LEAF },
      ]
    : [{ label: 'Lead a drop down the glass', carries: NOTHING }];
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept, racing)}>
        {!kept.clear &&
          spots.map(({ label, carries }, n) => (
            <Spot
              key={label}
              label={label}
              x={pane.x + pane.width * (spots.length === 1 ? 0.5 : 0.32 + 0.36 * n)}
              y={pane.y + 0.5 * pane.height}
              width={0.3 * pane.width}
              onActivate={() => act(feed, carries)}
            />
          ))}
      </Surface>
      {kept.clear ? (
        <Onward key={kept.shower} say={ending(kept)} label="Let it rain" onPress={next} />
      ) : (
        <Line>{racing ? raceLine(kept) : kept.shower === 0 && kept.drops.length === 0 ? BEFORE : undefined}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}
