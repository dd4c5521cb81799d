/*
 * Joins the sand table to the screen. `useToy` runs the table from the description below and hands
 * back what is kept, which decides the labels, the buttons and whether the sill is shown. Buttons
 * and spots change the table only through `act`; its events come back through `onEvent` as sounds,
 * words and completion.
 */
import { useCallback, useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import { useLean } from '../../shared/hand/useLean';
import { Spot } from '../../shared/stage/Spot';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Row } from '../../shared/words/Row';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawSandArt, freeBottle, paintBottle } from './art';
import { SHAPES } from './bottles';
import { beginBottle, otherSands, pourLayer, pressCork, stepBack } from './hands';
import { busyAt, type Place, placeBottle, sillIn, TOOLS } from './room';
import { READY, SANDS, TRAYS } from './sands';
import { HANDS, leanPhone, stepTable } from './sim';
import { answer, TABLE_SOUNDS } from './sounds';
import { FIRST, type Kept, newTable, type TableEvent } from './table';
import { freeSheets, newSheets } from './tones';
import { lineFor, SAID, toldOf } from './words';

/**
 * Not the measurements of the same name in `bottles.ts`. It stands outside the component, so each
 * render passes the same object.
 */
const BOTTLE = {
  sounds: TABLE_SOUNDS,
  first: FIRST,
  place: placeBottle,
  busy: busyAt,
  // The sheets travel on the table object itself, beside its state.
  make: (kept: Kept, place: Place, still: boolean) => ({ ...newTable(kept, place, still), sheets: newSheets() }),
  paint: paintBottle,
  free: freeBottle,
  step: stepTable,
  draw: drawSandArt,
  rehearses: 0.8,
  end: freeSheets,
  hands: HANDS,
};

/** Coloured sand is poured into a bottle. On the sill it turns into the land before the window. */
export default function SandArt(game: OpenGame) {
  const hisses = {
    sand: useHandSound('dry-sand', game),
    glass: useHandSound('sand-on-glass', game),
    stick: useHandSound('sand-hiss', game),
  };
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const onEvent = (event: TableEvent) => {
    // `tell` and `newest` come from the `useToy` call further down, so this must not run before
    // that call has returned.
    answer(event, tell, hisses);
    const { what } = event;
    const words = lineFor(event, newest.current);
    // An event without words leaves the last line standing; the first line set replaces the
    // opening hint for good.
    if (words !== undefined) setLine(words);
    const said = SAID[what];
    if (said) setSays(said);
    if (what === 'laid') tell.complete();
  };
  const { kept, newest, place, act, paused, tell, stage, surface } = useToy(game, BOTTLE, onEvent);
  const { sand, steps, tray, done } = kept;
  // `keepSand` writes one mark for each of 133 columns, even empty ones, and two characters for
  // each run of sand. Four runs give 141, the least that counts as filled; a new bottle's empty
  // string does not.
  const filled = sand.length > 140;
  useLean(
    filled && !done && !paused,
    useCallback((x) => void act(leanPhone, x), [act]),
  );
  const ink = game.dark ? '#F6D9C6' : '#6A3427';
  return (
    <Stage {...stage} busy={done ? sillIn(place) : stage.busy}>
      <Surface {...surface} accessibilityLabel={toldOf(kept)}>
        {!done &&
          place.heaps.map(({ x, y, scale }, n) => (
            <Spot
              key={SANDS[tray * READY + n][0]}
              label={`Pour ${SANDS[tray * READY + n][0]}`}
              x={x}
              y={y - 16 * scale}
              width={60}
              height={84 * scale}
              onActivate={() => {
                // `n` is the place within the tray; `pourLayer` adds the tray's offset itself.
                act(pourLayer, n);
              }}
            />
          ))}
      </Surface>
      <Said>{says}</Said>
      {stage.ready && !done && (filled || steps.length > 0) && (
        <Row top={place.tools} height={TOOLS}>
          <Tool icon="undo" label="Undo" ink={ink} disabled={!steps.length} onPress={() => act(stepBack)} />
          <Tool icon="palette" label="Colours" ink={ink} onPress={() => act(otherSands, TRAYS)} />
          <Tool icon="check" label="Cork" ink={ink} disabled={!filled} onPress={() => act(pressCork)} />
        </Row>
      )}
      {done ? (
        <Onward say={line} label="New bottle" onPress={() => act(beginBottle, SHAPES.length)} />
      ) : (
        <Line>{line ?? (filled ? undefined : 'Rest a finger on a colour.')}</Line>
      )}
    </Stage>
  );
}
