/*
 * Joins the soap simulation to the stage and shows one line of advice beneath it. The SOAP table
 * hands layout, painting, stepping and touch handlers to useToy, which gives back the kept state
 * and the means to change it. Events of the simulation come back through onEvent, which passes
 * them on for their sounds, keeps progress and the best curl, and picks the words. Rendering
 * derives the share of soap left from the kept heights, and that share also decides the spoken
 * label and the actions offered.
 */
import { useState } from 'react';
import type { OpenGame } from '../../open';
import { Stage } from '../../shared/stage/Stage';
import { Surface } from '../../shared/stage/Surface';
import { useToy } from '../../shared/stage/useToy';
import { Line } from '../../shared/words/Line';
import { drawSoap, freeSoap, paintSoap } from './art';
import { BAR, soapLeft } from './bar';
import { type Layout, layRoom } from './room';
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

/**
 * Made once outside the component, so useToy gets the same object at every render.
 */
const SOAP = {
  sounds: SOAP_SOUNDS,
  first: FIRST,
  place: layRoom,
  paint: paintSoap,
  free: freeSoap,
  make: (kept: KeptSoap, { place }: Layout, still: boolean): SoapWorld => ({ ...newSoap(kept, place, still), skins: newSkins() }),
  step: stepSoap,
  draw: drawSoap,
  end: freeSkins,
  hands: { down: touchSoap, move: moveSoap, up: leaveSoap, resting },
};

const WORDS = {
  hello: 'Draw the knife along. Lower down, it cuts thicker.',
  along: 'Now draw the knife along, and it falls in pieces.',
  inside: 'Something is inside.\nDraw the knife along to free it.',
  slits: 'Press the knife down from above, and the next cut falls in pieces.',
  torn: 'Very thin curls like a slow hand.',
  loose: 'It is loose. A tap pulls it out.',
};

/** They have been understood once curls lie in the dish. */
const FIRST_WORDS = [WORDS.hello, WORDS.along, WORDS.inside];

/** A bar of soap is cut down curl by curl, until what it hides is free and stands on the shelf. */
export default function SoapCutting(game: OpenGame) {
  // It uses keep, newest and tell, which come out of the useToy call below, so it must not run
  // before that call has returned.
  const onEvent = (event: SoapEvent) => {
    answer(event, tell);
    const { bar, curls, slits, thinnest: before } = newest.current;
    const first = bar === 0 && curls.length === 0;
    if (event.what === 'free') tell.complete();
    if (event.what === 'torn' && !before) setWords(WORDS.torn);
    if (event.what === 'inside' && first) setWords(WORDS.inside);
    if (event.what === 'loose' && bar < 2) setWords(WORDS.loose);
    if (event.what === 'pulled') setWords(undefined);
    if (event.what === 'whole') {
      // Rounded to hundredths before it is compared: 0.457 mm becomes 0.46, and a later 0.462 mm
      // counts as a tie and is not kept.
      const thinnest = Math.round(100 * MILLIMETRES * event.thick) / 100;
      if (before && thinnest >= before) return;
      keep({ thinnest }, true);
      tell.best({ score: thinnest, lower: true });
      if (before) setWords(`Your thinnest curl so far: ${thinnest} mm.`);
    }
    if (event.what === 'changing') keep(event.now, true);
    if (event.what !== 'changed') return;
    // Only the first words are cleared here; a hint about torn or loose soap stays.
    if (curls.length > 1) setWords((said) => (said && FIRST_WORDS.includes(said) ? undefined : said));
    else if (first && slits?.length) setWords((said) => (said === WORDS.inside ? said : WORDS.along));
    // This has to follow the clearing above, which would otherwise run on the same event and could
    // leave the older words standing.
    if (bar === 0 && curls.length === 4 && !slits?.length) setWords(WORDS.slits);
  };
  const { kept, keep, newest, act, change, tell, stage, surface } = useToy(game, SOAP, onEvent);
  const [words, setWords] = useState<string | undefined>(kept.bar + kept.curls.length ? undefined : WORDS.hello);

  // No heights count as a full bar. A share of 0.004 rounds to 0 and so already reads as free,
  // while 0.006 still shows 1%.
  const left = kept.heights.length ? Math.round(100 * soapLeft(kept.heights)) : 100;
  const free = left === 0;
  const thing = thingIn(kept.bar);
  return (
    <Stage {...stage}>
      <Surface
        {...surface}
        accessible
        accessibilityRole="button"
        accessibilityLabel={free ? `Free: ${thing}` : `${soapOf(kept.bar)}: ${left}% left`}
        accessibilityLiveRegion="polite"
        accessibilityActions={free ? SHELVING : CUTTING}
        onAccessibilityAction={({ nativeEvent }) => {
          const { actionName } = nativeEvent;
          if (actionName === 'across') change(cutAcross);
          else act(cutNext, actionName === 'thin' ? 2.5 : kept.slits?.length ? 25 : 8);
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
/**
 * It shares the name 'activate' with cutting, so this too goes through cutNext.
 */
const SHELVING = [{ name: 'activate', label: 'Put it on the shelf' }];
