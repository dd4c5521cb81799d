/*
 * Puts the whole mini-app together inside the sleep shell: the shelf while no story is open,
 * otherwise the reader with its bar in the footer. The saved record supplies the look, pace and
 * sound, `useReading` supplies the open story and the actions on it, and the sleep mode can
 * silence and halt everything. Opening a story swaps the shelf for the reader; reaching the end
 * raises a sheet that leads on to the next story or stays on the page.
 */
import { StyleSheet, View } from 'react-native';
import { ResultSheet, useAmbient, useArea, useSounds } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { BLACK, hex, mix, parseColor } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { Backdrop } from './Backdrop';
import { lightOf } from './book';
import { type ShelfStory, STORIES } from './library';
import { PAGES, type PageTheme } from './pages';
import { ReadBar } from './ReadBar';
import { Reader } from './Reader';
import { isRead, minutesLeft, PACE_SPEEDS, useSaved } from './record';
import { Settings } from './Settings';
import { Shelf } from './Shelf';
import { useReading } from './useReading';

/**
 * The number of stories is written out in words here, whereas the sheet at the end takes it from
 * STORIES, so this text has to be changed by hand.
 */
const HELP =
  'Twelve stories, written to be read slowly at bedtime. Pick one from the shelf and it opens where you left off.\n\n' +
  'Press play to let the page scroll by itself, and use − and + to set the pace. Touching the page pauses it for a moment. In settings you can change the text size and font, switch to the dim Ember page, turn down the brightness, choose a sound to read to, and set a sleep timer.';
/**
 * Kept outside the component so that `useSounds` gets the same array on every render.
 */
const SOUNDS = ['card-flip', 'bell-soft'];

/** A shelf of twelve stories, and a page that scrolls by itself and keeps its place. */
export default function BedtimeStories() {
  // `ready` holds back only the shelf, whose header is chosen from the saved progress.
  const [saved, save, ready] = useSaved();
  const mode = useSleepMode();
  // Falling asleep passes null to `useAmbient` and stops the scrolling without touching `playing`,
  // so the bar goes on showing what the reader chose.
  const { asleep, activity } = mode;
  // `open.nr` serves as the Reader's key: when it changes, React mounts a new Reader and no state
  // of the previous story is carried over.
  const { open, playing, atEnd, openStory, nextStory, backToShelf, togglePlay, stopAtEnd, stayHere } = useReading(activity);
  const page: PageTheme = PAGES[saved.theme] ?? PAGES.night;
  // Keeps the index inside PACE_SPEEDS, 0 to 5, for both the bar and the reader: a saved 9 would
  // count as 5.
  const pace = clamp(saved.speed, 0, PACE_SPEEDS.length - 1);

  useSounds(SOUNDS);
  useAmbient(!open || asleep || saved.ambient === 'none' ? null : saved.ambient, saved.vol);

  return (
    <SleepShell
      mode={mode}
      hideTitle={!!open}
      background={frameOf(page, saved.dim)}
      help={HELP}
      settings={<Settings sleep={mode.settings} />}
      actions={open && [{ icon: 'bookshelf', label: 'Back to the shelf', onPress: backToShelf }]}
      footer={
        open && (
          <View style={{ opacity: lightOf(page) }}>
            <ReadBar
              playing={playing}
              onToggle={togglePlay}
              pace={pace}
              paces={PACE_SPEEDS.length}
              onPace={(speed) => save((saved) => ({ ...saved, speed }))}
              status={statusOf(open.story, saved.progress[open.story.id] ?? 0)}
            />
          </View>
        )
      }
    >
      <Paper page={page} />
      {open ? (
        <Reader
          key={open.nr}
          story={open.story}
          place={open.place}
          page={page}
          size={saved.size}
          serif={saved.serif}
          spacing={saved.spacing}
          pace={pace}
          scrolling={playing && !asleep}
          onScrolledToEnd={stopAtEnd}
          onNext={nextStory}
          onShelf={backToShelf}
        />
      ) : (
        ready && <Shelf page={page} onOpen={openStory} />
      )}
      {saved.dim > 0 && <View style={[styles.dimmer, { opacity: saved.dim }]} />}
      <TheEnd story={atEnd ? open?.story : undefined} read={saved.done.length} onNext={nextStory} onStay={stayHere} />
    </SleepShell>
  );
}

/**
 * The frame sinks with the page: bright stripes above and below a dimmed one would dazzle. Where neither dark nor light letters can be
 * read on it, it sinks further.
 */
function frameOf(page: PageTheme, dim: number) {
  // Only a light page jumps: a dim of 0.2 stays 0.2, 0.3 becomes 0.55, and 0.6 stays 0.6. Dark
  // pages take the dim as it is.
  const depth = page.light && dim > 0.25 ? Math.max(dim, 0.55) : dim;
  return [page.top, page.bottom].map((colour) => hex(mix(parseColor(colour) ?? BLACK, BLACK, depth)));
}

const Paper = ({ page }: { page: PageTheme }) => <Backdrop {...useArea()} page={page} />;

/**
 * The check for the end has to come first, as `minutesLeft` never goes below 1 and would still
 * promise a minute on the last line.
 */
const statusOf = (story: ShelfStory, share: number) => (isRead(share) ? 'The end' : minutesLeft(story, share));

type TheEndProps = { story?: ShelfStory; read: number; onNext: () => void; onStay: () => void };

function TheEnd({ story, read, onNext, onStay }: TheEndProps) {
  // The sheet's visibility follows `story` itself, but its words follow this value, so that the
  // title need not vanish at the moment the sheet starts to close. It can be undefined before any
  // story has ended, hence the guard in the subtitle.
  const shown = useLasting(story);
  return (
    <ResultSheet
      visible={!!story}
      title="The end"
      subtitle={shown && `${shown.title} · ${shown.minutes} minutes. Let the story settle, and rest.`}
      stats={[{ label: 'Stories read', value: `${read}/${STORIES.length}` }]}
      primary={{ label: 'Next story', icon: 'book-open-page-variant-outline', onPress: onNext }}
      secondary={{ label: 'Stay here', onPress: onStay }}
      onClose={onStay}
    />
  );
}

/**
 * Lies over the shelf or the reader as a black sheet; without `pointerEvents: 'none'` it would
 * swallow each touch meant for them.
 */
const styles = StyleSheet.create({ dimmer: { ...StyleSheet.absoluteFill, backgroundColor: '#000000', pointerEvents: 'none' } });
