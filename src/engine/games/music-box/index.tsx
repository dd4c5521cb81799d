import { useCallback, useState } from 'react';
import { counted } from '@/kit/numbers/counted';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { Onward } from '../../shared/words/Onward';
import { Said } from '../../shared/words/Said';
import { drawMusicBox, freeMusicBox, paintMusicBox } from './art';
import { Spots } from './Spots';
import {
  type BoxEvent,
  busyOn,
  FIRST,
  hangStrip,
  type Kept,
  leaveBox,
  moveBox,
  newMusicBox,
  placeBox,
  resting,
  stepMusicBox,
  touchBox,
  turnStrip,
  typeHole,
  windAlone,
} from './sim';
import { BOX_SOUNDS, useBoxSounds } from './sounds';
import { stripOf, taskOf } from './strips';

const BOX = {
  sounds: BOX_SOUNDS,
  first: FIRST,
  place: placeBox,
  busy: busyOn,
  paint: paintMusicBox,
  free: freeMusicBox,
  make: newMusicBox,
  step: stepMusicBox,
  draw: drawMusicBox,
  hands: { down: touchBox, move: moveBox, up: leaveBox, resting },
};

/**
 * One punches a strip and winds it through the box. The discs that fell out rise as stars, and the tune stands there as one saw it never
 * before. Upside down the same strip is another tune, and waits for a second voice, played on the comb; old ones hang there whose last
 * holes are missing; and from its end, such a tune leaves every third note to the hand.
 */
export default function MusicBox(game: OpenGame) {
  const onEvent = (event: BoxEvent) => {
    answer(event);
    if (event.what === 'punch') setPunched(true);
    if (event.what === 'whole') setAside('Whole again. Wind it.');
    if (event.what === 'dizzy') setAside('She would like a slower one.');
    if (event.what === 'through') tell.complete();
    if (event.what === 'stands') setStands(true);
    if (event.what === 'hung') {
      setStands(false);
      setAside(undefined);
    }
  };
  const { kept, place, act, tell, stage, surface } = useToy(game, BOX, onEvent);
  const answer = useBoxSounds(game, tell);
  const [stands, setStands] = useState(kept.over);
  const [punched, setPunched] = useState(false);
  const [aside, setAside] = useState<string>();
  const onWind = useCallback(() => void act(windAlone), [act]);
  const onType = useCallback((lane: number) => void act(typeHole, lane), [act]);

  const { round, holes } = kept;
  const next = taskOf(round + 1);
  const onward = () => {
    if (next === 'over' || next === 'about') return act(turnStrip, next);
    const { comb, holes: ready, marks } = stripOf(round + 1);
    act(hangStrip, { comb, holes: ready, marks }, round + 1);
  };
  return (
    <Stage {...stage}>
      <Surface {...surface} accessibilityLabel={`Music box, a strip with ${counted(holes.length, 'hole')}`}>
        {stage.ready && !kept.over && <Spots place={place} comb={kept.comb} onWind={onWind} onType={onType} />}
      </Surface>
      {stands ? (
        <Onward say={endOf(kept)} label={ONWARD[next]} onPress={onward} />
      ) : (
        <Line>{kept.over ? undefined : (aside ?? wordsFor(kept, punched))}</Line>
      )}
      <Said>{kept.over ? `It is night. ${counted(holes.length, 'star')} stand on the wall.` : ''}</Said>
    </Stage>
  );
}

const ONWARD = { own: 'New strip', over: 'Turn it upside down', tune: 'Hang up an old tune', about: 'Play it backwards' };

function wordsFor({ round, marks }: Kept, punched: boolean) {
  const task = taskOf(round);
  if (task === 'own') return punched ? (round === 0 ? 'Now turn the handle.' : undefined) : 'Punch the paper, and turn the handle.';
  if (task === 'tune')
    return marks.length
      ? `${counted(marks.length, 'hole')} missing. Punch ${marks.length === 1 ? 'it where the ring is' : 'them where the rings are'}.`
      : undefined;
  return task === 'over' ? 'Upside down: high is low. Pluck the teeth to play along.' : 'Backwards. The rings are yours to play.';
}

function endOf({ round, holes, voice }: Kept) {
  if (holes.length === 0) return 'Thirty-two beats of silence. Bold.';
  const task = taskOf(round);
  if (task === 'about' && voice.length > 0) return `${stripOf(round).title}, and ${counted(voice.length, 'note')} of it yours.`;
  if (voice.length > 2) return `Two voices now. ${counted(voice.length, 'star')} came from your hand.`;
  if (task === 'tune') return `${stripOf(round).title}, as it looks from far away.`;
  if (task === 'about') return `${stripOf(round).title}, back where it began.`;
  if (task === 'over') return 'The same holes. Nobody would know.';
  return holes.length < 7 ? 'A small sign, easy to find again.' : `${counted(holes.length, 'hole')}, and each had its star.`;
}
