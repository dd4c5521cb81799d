import { useState } from 'react';
import type { OpenGame } from '../../open';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { answerTo, begunFor, ringFor } from './answers';
import { drawMirror, freeMirror, paintMirror } from './art';
import { busyAt, layMirror } from './places';
import { drawBy, helpBreathe, helpForget, helpWipe, leaveMirror, moveMirror, resting, runHot, stepMirror, touchMirror } from './sim';
import { MIRROR_SOUNDS, useMirrorSounds } from './sounds';
import { labelFor, lineFor, saidFor, sayOf } from './words';
import { FIRST, type MirrorEvent, newWorld } from './world';

const MIRROR = {
  sounds: MIRROR_SOUNDS,
  first: FIRST,
  place: layMirror,
  busy: busyAt,
  paint: paintMirror,
  free: freeMirror,
  make: newWorld,
  step: stepMirror,
  draw: drawMirror,
  hands: { down: touchMirror, move: moveMirror, up: leaveMirror, resting },
};

/** A mirror full of steam. Somebody answers what you draw, and once it is wiped, you see who. */
export default function MirrorDefog(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [stands, setStands] = useState(false);
  const onEvent = (event: MirrorEvent) => {
    answer(event);
    if (event.what === 'clear' || event.what === 'over') tell.complete();
    if (event.what === 'stands') setStands(true);
    if (event.what === 'asks') {
      const { fresh, all, seed } = event;
      if (fresh.length === 0) act(drawBy, begunFor(place, newest.current.round), 'begun');
      else {
        const { what, lines } = answerTo(fresh, all, place, seed);
        act(drawBy, lines, what);
      }
    }
    setLine((before) => lineFor(event, newest.current) ?? before);
    setSays((before) => saidFor(event, newest.current) ?? before);
  };
  const { kept, newest, keep, place, act, tell, stage, surface } = useToy(game, MIRROR, onEvent);
  const answer = useMirrorSounds(game, tell);
  const [opened] = useState(kept.clear);

  const moreSteam = () => {
    const round = newest.current.round + 1;
    keep({ round, clear: false, now: [] });
    setStands(false);
    setLine(undefined);
    act(runHot, round);
    tell.play('mirror-tap', { volume: 0.7 });
  };

  const { glass, cup } = place;
  const middle = glass.x + glass.width / 2;
  const third = glass.height / 3;
  const spot = { x: middle, width: glass.width, height: third };
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={labelFor(kept)}>
        {!kept.clear && (
          <>
            <Spot {...spot} label="Draw a ring" y={glass.y + third / 2} onActivate={() => act(drawBy, ringFor(place, kept.now.length))} />
            <Spot {...spot} label="Breathe on the glass" y={glass.y + 1.5 * third} onActivate={() => act(helpBreathe)} />
            <Spot {...spot} label="Wipe the mirror" y={glass.y + 2.5 * third} onActivate={() => act(helpWipe)} />
          </>
        )}
        <Spot
          label="Let the glass forget all drawings"
          x={cup.x}
          y={cup.y - 50}
          width={70}
          height={120}
          onActivate={() => act(helpForget)}
        />
      </Surface>
      {kept.clear && stage.ready && (stands || opened) ? (
        <Onward key={kept.round} say={sayOf(kept)} label="More hot water" icon="shower-head" onPress={moreSteam} />
      ) : (
        <Line>{line || (kept.round === 0 && !kept.now.length && !kept.past.length ? 'Draw something.' : undefined)}</Line>
      )}
      <Said>{says}</Said>
    </Stage>
  );
}
