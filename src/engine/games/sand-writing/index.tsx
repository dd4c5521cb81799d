import { useState } from 'react';
import type { OpenGame } from '../../open';
import { useHandSound } from '../../shared/hand/useHandSound';
import type { Room } from '../../shared/stage/room';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Said } from '../../shared/words/Said';
import { drawBeach, drawKeptBeach, freeBeach, paintBeach } from './art';
import { type BeachEvent, FIRST, home, type Kept, newBeach, since } from './beach';
import { freeSheets, newSheets } from './sheets';
import { HANDS, stepBeach } from './sim';
import { answer, BEACH_SOUNDS } from './sounds';
import { callWave } from './waves';
import { atSea, HELLO, LINES, SAID, toldOf } from './words';
import { writeHeart } from './writing';

const beachIn = (dark: boolean) => ({
  sounds: BEACH_SOUNDS,
  first: FIRST,
  // words lie on the sea
  busy: ({ height, bottom }: Room) => ({ top: home(height), bottom }),
  make: (kept: Kept, room: Room) => ({ ...newBeach(since(kept, Date.now()), room, dark), sheets: newSheets(room) }),
  paint: paintBeach,
  free: freeBeach,
  step: stepBeach,
  draw: drawBeach,
  drawKept: drawKeptBeach,
  end: freeSheets,
  hands: HANDS,
});
const BY_DAY = beachIn(false);
const AT_DUSK = beachIn(true);

/** Wet sand to write in. Waves take it, each a little further into the night. Nothing written is stored. */
export default function SandWriting(game: OpenGame) {
  const press = useHandSound('wet-sand', game);
  const [line, setLine] = useState<string | undefined>(HELLO);
  const [says, setSays] = useState('');
  const [written, setWritten] = useState(false);
  const [known, setKnown] = useState<readonly string[]>([]);
  const onEvent = (event: BeachEvent) => {
    answer(event, tell, press);
    const { what } = event;
    if ('kept' in event) keep({ left: Date.now() });
    if (what === 'crunch') setWritten(true);
    if (what === 'gone' && event.taken) {
      tell.complete();
      setWritten(false);
    }
    if (SAID[what]) setSays(SAID[what]);
    if (what === 'swims') setLine(atSea(event.kept.turtles ?? 1));
    const first = LINES[what];
    if (!first || known.includes(what)) return;
    setKnown([...known, what]);
    setLine(first);
  };
  const { kept, keep, act, tell, stage, surface } = useToy(game, game.dark ? AT_DUSK : BY_DAY, onEvent);
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={toldOf(kept, written)}
        accessibilityActions={DEEDS}
        onAccessibilityAction={({ nativeEvent: { actionName } }) => {
          act(actionName === 'wave' ? callWave : writeHeart);
        }}
      />
      <Said>{says}</Said>
      <Line>{line}</Line>
    </Stage>
  );
}

const DEEDS = [
  { name: 'activate', label: 'Draw a heart' },
  { name: 'wave', label: 'Call a wave' },
];
