import type { SkImage } from '@shopify/react-native-skia';
import { useCallback, useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import type { OpenGame } from '../../open';
import { useTurning } from '../../shared/ratchet/useTurning';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawShredder, freeShredder, paintShredder } from './art';
import { drag, layPage, leave, pullFor, pushFor, touch } from './hands';
import { paperAfter } from './paper';
import { resting, stepShredder } from './sim';
import { answer, SHREDDER_SOUNDS } from './sounds';
import { useSheet } from './useSheet';
import { Writing } from './Writing';
import { deedsFor, firstLine, labelFor, lineFor, saidFor } from './words';
import { busyOn, FIRST, newWorld, placeShredder, type ShredderEvent, trickOf, type World } from './world';

const SHREDDER = {
  sounds: SHREDDER_SOUNDS,
  first: FIRST,
  place: placeShredder,
  busy: busyOn,
  paint: paintShredder,
  free: freeShredder,
  make: newWorld,
  step: stepShredder,
  draw: drawShredder,
  end: ({ page }: World) => {
    'worklet';
    page?.dispose();
  },
  hands: { down: touch, move: drag, up: leave, resting },
};

/** Points a second at which the motor was recorded. */
const RECORDED = 62;

/** A worry is written on a sheet and goes through the rollers. Ten of them are pressed into new paper, and a mouse has a bed. */
export default function PaperShredder(game: OpenGame) {
  const [line, setLine] = useState<string>();
  const [says, setSays] = useState('');
  const [runs, setRuns] = useState(false);
  const motor = useTurning('shredder-motor', game);
  const knives = useTurning('paper-cuts', game);
  const field = useRef<TextInput>(null);

  const onEvent = (event: ShredderEvent) => {
    answer(event, tell);
    const { sheets, boxes } = newest.current;
    const words = lineFor(event, newest.current);
    if (words !== undefined) setLine(words);
    const said = saidFor(event);
    if (said) setSays(said);
    switch (event.what) {
      case 'runs':
        if (trickOf({ sheets, boxes }) !== 'dark') motor(0.5 + (0.5 * event.pace) / RECORDED, 0.35 + 0.25 * event.strain);
        return knives(0.3 + (0.7 * event.pace) / RECORDED, event.pace < 4 ? 0 : Math.min(0.6, 0.15 + event.pace / 250));
      case 'tapped':
        sheet.lift();
        // in a browser a tap takes the focus away once more, after its fingers have gone
        return void setTimeout(() => field.current?.focus(), 60);
      case 'aside':
        return done();
      case 'pushed':
        done();
        return void act(pushFor);
      case 'stroke':
        return sheet.scrawl(event.line);
      case 'grip':
        return setRuns(true);
      case 'free':
        return setRuns(false);
      case 'through':
        setRuns(false);
        sheet.forget();
        return tell.complete();
    }
  };
  const { kept, newest, place, art, act, tell, stage, surface } = useToy(game, SHREDDER, onEvent);
  const sheet = useSheet(
    art?.papers[paperAfter(kept.boxes)],
    useCallback((page: SkImage | null, writing: boolean) => void act(layPage, page, writing), [act]),
  );
  const done = () => {
    field.current?.blur();
    sheet.putBack();
  };
  const deeds = { activate: () => act(runs ? pullFor : pushFor), write: () => field.current?.focus() };

  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={labelFor(kept, sheet.written, runs)}
        accessibilityActions={deedsFor(kept, runs)}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => deeds[actionName as keyof typeof deeds]?.()}
      />
      {art && !runs && (
        <Writing
          key={`${kept.boxes} ${kept.sheets}`}
          ref={field}
          place={place}
          text={sheet.text}
          onChange={sheet.write}
          open={sheet.writing}
          onOpen={sheet.lift}
          onDone={done}
        />
      )}
      <Said>{says}</Said>
      <Line>{sheet.writing ? undefined : (line ?? firstLine(kept))}</Line>
    </Stage>
  );
}
