import { useCallback, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Row } from '../../shared/words/Row';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawPiano, freePiano, paintPiano } from './art';
import { FREE, KEYS } from './looks';
import { NAMES, Spots } from './Spots';
import {
  aboutOf,
  busyOn,
  FIRST,
  type Kept,
  layFelt,
  leavePiano,
  movePiano,
  newPiano,
  type Octave,
  octaveOf,
  openLid,
  type PianoEvent,
  placePiano,
  playKey,
  resting,
  shutLid,
  stepPiano,
  touchPiano,
} from './sim';
import { PIANO_SOUNDS, usePianoSounds } from './sounds';
import { nextOf } from './tunes';
import { weatherOf } from './weather';

const PIANO = {
  sounds: PIANO_SOUNDS,
  first: FIRST,
  place: placePiano,
  busy: busyOn,
  paint: paintPiano,
  free: freePiano,
  make: newPiano,
  step: stepPiano,
  draw: drawPiano,
  hands: { down: touchPiano, move: movePiano, up: leavePiano, resting },
};

const ALL = KEYS.map((_, key) => key);

/**
 * Felt lies over the keys, so that any fingers make a lullaby. When they rest, the piano remembers their last notes, fewer each time, until
 * the lid comes down; in the moonlight on it the notes sit as birds on wires. The next evening has something else in mind.
 */
export default function SoftPiano(game: OpenGame) {
  const onEvent = (event: PianoEvent) => {
    answer(event);
    if (event.what === 'tune') setPlayed(event.title);
    if (event.what === 'sang') setSang(event.phrase);
    if (event.what === 'lid') tell.complete();
    if (event.what === 'sits') setSits(true);
    if (event.what === 'evening') {
      setSits(false);
      setPlayed(undefined);
    }
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, PIANO, onEvent);
  const answer = usePianoSounds(game, tell);
  const [sits, setSits] = useState(kept.over);
  const [played, setPlayed] = useState<string>();
  const [sang, setSang] = useState<readonly number[]>([]);
  const onPlay = useCallback((key: number) => void act(playKey, key), [act]);
  const onFelt = useCallback((to: Octave) => void act(layFelt, to), [act]);

  const octave = octaveOf(kept.felt);
  const about = aboutOf(kept.evening);
  const words = wordsFor(kept, played);
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Piano, ${counted(kept.notes.length, 'note')} remembered`}>
        {stage.ready && !kept.over && (
          <Spots
            place={place}
            octave={octave}
            free={octave === 0 ? FREE : ALL}
            called={about === 'tune' ? nextOf(kept.tune).key : undefined}
            onPlay={onPlay}
            onFelt={onFelt}
          />
        )}
      </Surface>
      {sits ? <Onward say={endOf(kept, played)} label="Open the lid" onPress={() => act(openLid)} /> : <Line>{words}</Line>}
      {stage.ready && !kept.over && !words && kept.notes.length === 8 && (
        <Row top={place.foot - 48} height={48}>
          <Tool icon="weather-night" label="Shut the lid" ink="#FFFFFF" onPress={() => act(shutLid)} />
        </Row>
      )}
      <Said>{saidOf(kept, sang)}</Said>
    </Stage>
  );
}

function wordsFor({ evening, notes, tune, verse, over }: Kept, played?: string) {
  if (over) return undefined;
  const about = aboutOf(evening);
  if (about === 'tune')
    return tune.at === 0 && played
      ? `That was ${played}.`
      : tune.at === 0
        ? 'An old tune waits in the keys.'
        : tune.at < 8
          ? nextOf(tune).title
          : undefined;
  if (about === 'caller')
    return ['It sings. You answer.', undefined, 'It has thought of one more.', undefined, 'It has nothing to add.'][verse];
  if (notes.length < 4) return evening ? 'Felt aside, and all twelve are there.' : 'Play. The near end of a key is loud, the far end soft.';
  return notes.length < 8 ? 'Stop when you like. It remembers.' : undefined;
}

function endOf({ notes, verse }: Kept, played?: string) {
  if (played) return `${played} has its star on the lid.`;
  if (verse > 0) return 'One of them stayed. It liked your answers.';
  const keys = notes.map(({ note }) => note);
  const kinds = new Set(keys).size;
  if (keys.length === 1) return 'One bird. It has the wires to itself.';
  if (kinds === 1) return 'They all wanted the same wire.';
  if (keys.every((key, n) => n === 0 || key >= keys[n - 1])) return 'Up and up. The last one has the view.';
  if (keys.every((key, n) => n === 0 || key <= keys[n - 1])) return 'One wire lower each. They are tired, too.';
  return keys[0] === keys[keys.length - 1] ? 'Your tune came home, and so did they.' : OUTSIDE[weatherOf(notes)];
}

const OUTSIDE = {
  snow: 'You took your time. Now it snows.',
  rain: 'Low notes bring rain. They like it.',
  leaves: 'Quick fingers, windy night. They hold on.',
  balloon: 'High notes. Something floats by.',
};

function saidOf({ evening, over, notes }: Kept, sang: readonly number[]) {
  if (over) return `The lid is shut. ${counted(notes.length, 'bird')} sit on the wires in the moonlight.`;
  const about = aboutOf(evening);
  if (about === 'tune') return 'The felt lies aside. An old tune waits, key by key.';
  if (about === 'any') return '';
  return sang.length
    ? `The robin sang ${sang.map((key) => NAMES[key]).join(', ')}.`
    : 'A robin hops over the keys, and sings a phrase to play back.';
}
