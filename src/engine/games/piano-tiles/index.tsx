import { useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Row } from '../../shared/words/Row';
import { Said } from '../../shared/words/Said';
import { Tool } from '../../shared/words/Tool';
import { drawRibbon, freeRibbon, paintRibbon } from './art';
import { busyOn, placeRibbon, ROW_HIGH } from './layout';
import { SongList } from './SongList';
import { FIRST, type Kept, laySong, moveRibbon, newRibbon, playNext, type RibbonEvent, resting, stepRibbon, touchRibbon } from './sim';
import { gradeOf, type Song, songAt } from './songs';
import { RIBBON_SOUNDS, useRibbonSounds } from './sounds';

const RIBBON = {
  sounds: RIBBON_SOUNDS,
  first: FIRST,
  place: placeRibbon,
  busy: busyOn,
  paint: paintRibbon,
  free: freeRibbon,
  make: newRibbon,
  step: stepRibbon,
  draw: drawRibbon,
  hands: { down: touchRibbon, move: moveRibbon, resting },
};

/**
 * A song flows past as a ribbon of keys, and waits at the line for as long as it takes; another hand listens, and plays beneath. When it is
 * over, the ribbon comes back and draws a picture, which plays the song again under a stroking finger.
 */
export default function MelodyTiles(game: OpenGame) {
  const onEvent = (event: RibbonEvent) => {
    answer(event);
    if (event.what === 'over') {
      tell.complete();
      if (event.best) tell.best({ score: event.best });
    }
    if (event.what === 'through') setThrough(true);
    if (event.what === 'song') setThrough(false);
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, RIBBON, onEvent);
  const answer = useRibbonSounds(game, tell);
  const { round, next } = kept;
  const song = songAt(round);
  const [through, setThrough] = useState(next >= song.notes.length);

  const [choosing, setChoosing] = useState(false);

  const lay = (wanted: number) => act(laySong, newRibbon({ ...FIRST, best: kept.best, round: wanted }, place, game.host.reduce_motion));
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={`${song.title}, ${next} of ${song.notes.length} notes played`}
        accessibilityActions={[{ name: 'activate', label: 'Play the next note' }]}
        onAccessibilityAction={() => act(playNext)}
      />
      {through ? (
        <Onward say={endOf(kept, song)} label={`Next: ${songAt(round + 1).title}`} onPress={() => lay(round + 1)} />
      ) : (
        <Line>{wordsFor(kept, song)}</Line>
      )}
      {stage.ready && (through || next === 0) && (
        <Row top={place.songs} height={ROW_HIGH}>
          <Tool icon="playlist-music" label="All songs" ink="#FFFFFF" onPress={() => setChoosing(true)} />
        </Row>
      )}
      <SongList visible={choosing} round={round} onClose={() => setChoosing(false)} onChoose={lay} />
      <Said>{through ? `The ribbon has drawn a ${song.drawing}.` : ''}</Said>
    </Stage>
  );
}

const ASKS = {
  any: 'Tap any key. The song waits for you.',
  lanes: 'Now it listens where you tap. Gold is loud.',
  thumbs: 'Two golden keys want two thumbs.',
};

function wordsFor({ round, next }: Kept, { title, notes }: Song) {
  if (next === 0) return round < 3 ? ASKS[gradeOf(round)] : title;
  if (next < 8 && round < 3) return title;
  if (round === 0 && next > 9 && next < 16) return 'Four times gold, and a second voice joins.';
  return round === 0 && next > notes.length / 2 && next < notes.length / 2 + 6 ? 'Slow down, and it slows with you.' : undefined;
}

function endOf({ round, flowing }: Kept, { drawing, notes }: Song) {
  const flowed = Array.from(flowing).filter((one) => one === '1').length / notes.length;
  if (flowed > 0.9) return `A golden ${drawing}. ${gradeOf(round) === 'any' ? 'It hardly had to wait.' : 'You found the gold.'}`;
  return flowed > 0.4 ? `A ${drawing}. Stroke it, and it sings.` : `A ${drawing}, in its own good time. Stroke it.`;
}
