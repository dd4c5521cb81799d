import { useCallback, useEffect, useRef, useState } from 'react';
import { haptics, playSound, useInterval } from '@/kit';
import { screenChanges } from '@/kit/touch/secondTap';
import type { Activity } from '../mode/activity';
import { type ShelfStory, STORIES } from './library';
import { newPlace, type Place, shareRead } from './place';
import { isRead, noted, useSaved } from './record';

const CHECK_MS = 1500;
/** A smaller step than this is not worth writing down. */
const STEP = 0.004;

/** One opening of a story. */
export type Opening = { nr: number; story: ShelfStory; place: Place };

/** Which story is open, how far it has been read, and whether its page scrolls. */
export function useReading(activity: Activity) {
  const [{ progress }, save] = useSaved();
  const [open, setOpen] = useState<Opening>();
  const [playing, setPlaying] = useState(false);
  const [atEnd, setAtEnd] = useState(false);
  const keepQuiet = useRef(() => {});
  useEffect(() => () => keepQuiet.current(), []);

  const show = (next?: Opening) => {
    screenChanges();
    keepQuiet.current();
    if (open) save(noted(open.story.id, shareRead(open.place)));
    setPlaying(false);
    setAtEnd(false);
    setOpen(next);
  };

  const openStory = (story: ShelfStory) => {
    playSound('card-flip', { volume: 0.4 });
    const share = progress[story.id] ?? 0;
    const from = isRead(share) ? 0 : share;
    show({ nr: (open?.nr ?? 0) + 1, story, place: newPlace(from) });
    save((saved) => ({ ...saved, last: story.id, progress: from === share ? saved.progress : { ...saved.progress, [story.id]: 0 } }));
  };

  useInterval(
    () => {
      if (!open?.place.restored) return;
      const { story, place } = open;
      const share = shareRead(place);
      const ends = isRead(share) && !place.ended;
      if (ends || Math.abs(share - (progress[story.id] ?? 0)) > STEP) save(noted(story.id, share));
      if (!ends) return;
      place.ended = true;
      // Neither a bell nor a bright sheet for somebody who has fallen asleep over the story.
      keepQuiet.current = activity.whenAwake(() => {
        playSound('bell-soft', { volume: 0.4 });
        setAtEnd(true);
      });
    },
    open ? CHECK_MS : null,
  );

  const stopAtEnd = useCallback(() => {
    haptics.soft();
    setPlaying(false);
  }, []);

  return {
    open,
    playing,
    atEnd,
    openStory,
    nextStory: () => open && openStory(STORIES[(STORIES.indexOf(open.story) + 1) % STORIES.length]),
    backToShelf: () => show(),
    stayHere: () => setAtEnd(false),
    togglePlay: () => setPlaying(!playing),
    stopAtEnd,
  };
}
