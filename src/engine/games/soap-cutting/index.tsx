import { useCallback, useEffect, useRef, useState } from 'react';
import { scheduleOnUI } from 'react-native-worklets';
import { useArt } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { useArea } from '@/kit/frame/area';
import { useSounds } from '@/kit/sound/sound';
import type { OpenGame } from '../../open';
import { useRestingScene } from '../../shared/rest/useRestingScene';
import { useKept } from '../../shared/stage/kept';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useGame } from '../../shared/stage/useGame';
import { Line } from '../../shared/words/Line';
import { drawSoap, freeSoap, paintSoap } from './art';
import { BAR, soapLeft } from './bar';
import { layRoom } from './room';
import { cutNext, leaveSoap, moveSoap, resting, stepSoap, touchSoap } from './sim';
import { freeSkins, newSkins, type SoapWorld } from './skins';
import { soapOf } from './slab';
import { cutAcross } from './slits';
import { answer, SOAP_SOUNDS } from './sounds';
import { thingIn } from './things';
import { type KeptSoap, NEW_SOAP, newSoap, type SoapEvent } from './world';

/** `thinnest` is the best curl from end to end, in millimetres. */
const FIRST = { ...NEW_SOAP, thinnest: 0 };
/** A bar is nine centimetres long. */
const MILLIMETRES = 90 / BAR.long;

const WORDS = {
  hello: 'Draw the knife along. Lower down, it cuts thicker.',
  along: 'Now draw the knife along, and it falls in pieces.',
  inside: 'Something is inside.\nDraw the knife along to free it.',
  slits: 'Press the knife down from above, and the next cut falls in pieces.',
  torn: 'Very thin curls like a slow hand.',
};

/** They have been understood once curls lie in the dish. */
const FIRST_WORDS = [WORDS.hello, WORDS.along, WORDS.inside];

/** A bar of soap is cut down curl by curl, until what it hides is free and stands on the shelf. */
export default function SoapCutting(game: OpenGame) {
  const area = useArea();
  const [first, keep] = useKept(game, FIRST);
  const kept = useRef(first);
  const [now, setNow] = useState<KeptSoap>(first);
  const [words, setWords] = useState<string | undefined>(first.bar + first.curls.length ? undefined : WORDS.hello);
  const { paused, complete, best, ...tell } = useGame(game);
  useSounds(SOAP_SOUNDS);

  const { dark, host } = game;
  const top = area.height * game.top;
  const make = (from: KeptSoap): SoapWorld => ({ ...newSoap(from, layRoom(area, top).place, host.reduce_motion), skins: newSkins() });
  const art = useArt(
    useCallback((size: PlayArea) => paintSoap(size, top, dark), [top, dark]),
    freeSoap,
  );

  const onEvent = (event: SoapEvent) => {
    answer(event, tell);
    if (event.what === 'free') complete();
    if (event.what === 'torn' && !kept.current.thinnest) setWords(WORDS.torn);
    if (event.what === 'inside' && !kept.current.bar && !kept.current.curls.length) setWords(WORDS.inside);
    if (event.what === 'whole') {
      const thinnest = Math.round(100 * MILLIMETRES * event.thick) / 100;
      const { thinnest: before } = kept.current;
      if (before && thinnest >= before) return;
      kept.current = { ...kept.current, thinnest };
      best({ score: thinnest, lower: true });
      if (before) setWords(`Your thinnest curl so far: ${thinnest} mm.`);
    }
    if (event.what !== 'changed') return;
    kept.current = { ...kept.current, ...event.kept };
    keep(kept.current);
    if (event.going) return;
    setNow(event.kept);
    const { bar, curls, slits } = event.kept;
    if (curls.length > 1) setWords((said) => (said && FIRST_WORDS.includes(said) ? undefined : said));
    else if (bar === 0 && !curls.length && slits?.length) setWords((said) => (said === WORDS.inside ? said : WORDS.along));
    if (bar === 0 && curls.length === 4 && !slits?.length) setWords(WORDS.slits);
  };
  const { world, change, act, picture, gesture } = useRestingScene(() => make(first), stepSoap, drawSoap, HANDS, { art, paused, onEvent });
  useEffect(
    () => () =>
      scheduleOnUI(() => {
        'worklet';
        freeSkins(world.value);
      }),
    [world],
  );

  const left = now.heights.length ? Math.round(100 * soapLeft(now.heights)) : 100;
  const free = left === 0;
  const thing = thingIn(now.bar);
  return (
    <Stage
      game={game}
      ready={art !== undefined}
      portrait={(canvas) => {
        if (!art) return;
        const soap = make(kept.current);
        drawSoap(canvas, soap, area, art);
        freeSkins(soap);
      }}
    >
      <Surface
        gesture={gesture}
        picture={picture}
        accessible
        accessibilityRole="button"
        accessibilityLabel={free ? `Free: ${thing}` : `${soapOf(now.bar)}: ${left}% left`}
        accessibilityLiveRegion="polite"
        accessibilityActions={free ? SHELVING : CUTTING}
        onAccessibilityAction={({ nativeEvent }) => {
          const { actionName } = nativeEvent;
          if (actionName === 'across') change(cutAcross);
          else act(cutNext, actionName === 'thin' ? 2.5 : now.slits?.length ? 25 : 8);
        }}
      />
      <Line>{free ? `There it is: ${thing}.\nA touch puts it on the shelf.` : words}</Line>
    </Stage>
  );
}

const CUTTING = [
  { name: 'activate', label: 'Cut a curl' },
  { name: 'thin', label: 'Cut a thin curl' },
  { name: 'across', label: 'Cut it across, into dice' },
];
const SHELVING = [{ name: 'activate', label: 'Put it on the shelf' }];

const HANDS = { down: touchSoap, move: moveSoap, up: leaveSoap, resting };
