import { useEffect, useState } from 'react';
import { dayKey } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { drawMagnets, freeMagnets, paintMagnets } from './art';
import { bringSolid, busyOn, FIRST, type MagnetEvent, newMagnets, trayOf } from './beads';
import { goOn, hop, leaveMagnets, moveMagnets, recall, touchMagnets } from './hands';
import { resting, stepMagnets } from './sim';
import { shadowOf, solidAt } from './solids';
import { answer, MAGNET_SOUNDS } from './sounds';
import { actionFor, beginningOf, labelFor, lineFor, madeAt } from './words';

const MAGNET_BALLS = {
  sounds: MAGNET_SOUNDS,
  first: FIRST,
  place: trayOf,
  busy: busyOn,
  paint: paintMagnets,
  free: freeMagnets,
  make: newMagnets,
  step: stepMagnets,
  draw: drawMagnets,
  hands: { down: touchMagnets, move: moveMagnets, up: leaveMagnets, resting },
};

/** When somebody has looked at the tray, it begins to pull. */
const PULLS_MS = 1100;
/** Then it is time for what the hand can do. */
const SAYS_MS = 5000;
/** So many are easily overlooked, and hop after a while. */
const FEW = 13;
const HOPS_MS = 3200;

/** Sixty beads that leap onto a chain. Closed to a ring, it winds itself up. */
export default function MagnetBalls(game: OpenGame) {
  const { after } = useTimers();
  const [line, setLine] = useState<string>();
  const onEvent = (event: MagnetEvent) => {
    answer(event, tell);
    const { made } = newest.current;
    if (event.what === 'stands') {
      tell.complete(madeAt(made)[0]);
      act(bringSolid, solidAt(made));
    }
    if (event.what === 'gone') tell.complete();
    if (event.what === 'left' || event.what === 'stands') keep({ day: dayKey() }, true);
    if (event.what === 'left' && newest.current.count > 60 - FEW && newest.current.count < 60)
      for (const times of [1, 3, 6]) after(times * HOPS_MS, () => act(hop));
    if (event.what === 'scatter') setLine(undefined);
    const next = lineFor(event, newest.current);
    if (next) setLine(next);
  };
  const { kept, keep, newest, act, tell, stage, surface } = useToy(game, MAGNET_BALLS, onEvent);

  // where a figure stood overnight, the tray still pulls
  const [yesterday] = useState(() =>
    kept.made > 0 && kept.day !== '' && kept.day !== dayKey() && !kept.stands && kept.count < 20 ? kept.made : 0,
  );
  useEffect(() => {
    if (!yesterday || !stage.ready) return;
    const pulls = after(PULLS_MS, () => {
      act(recall, shadowOf(solidAt(yesterday - 1)));
      setLine('The tray remembers.');
    });
    const said = after(PULLS_MS + SAYS_MS, () => setLine(undefined));
    return () => {
      pulls();
      said();
    };
  }, [yesterday, stage.ready, act, after]);

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept)}
        accessibilityActions={[{ name: 'activate', label: actionFor(kept) }]}
        onAccessibilityAction={() => act(goOn)}
      />
      {kept.stands ? (
        <Onward say={madeAt(kept.made)[1]} label="Take it apart" onPress={() => act(goOn)} />
      ) : (
        <Line>{line ?? beginningOf(kept)}</Line>
      )}
    </Stage>
  );
}
