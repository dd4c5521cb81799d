import type { sceneArt } from '@/kit';
import { bakeryDawn } from './stories/bakery-dawn';
import { cloudShepherd } from './stories/cloud-shepherd';
import { greenhouseRain } from './stories/greenhouse-rain';
import { hotSprings } from './stories/hot-springs';
import { lanternFestival } from './stories/lantern-festival';
import { libraryAfterDark } from './stories/library-after-dark';
import { lighthouseCat } from './stories/lighthouse-cat';
import { littleBoat } from './stories/little-boat';
import { moonGarden } from './stories/moon-garden';
import { nightTrain } from './stories/night-train';
import { snowCabin } from './stories/snow-cabin';
import { whaleSong } from './stories/whale-song';

export type Story = {
  /** What was read is saved under it, so it never changes. */
  id: string;
  title: string;
  teaser: string;
  scene: keyof typeof sceneArt;
  /** Plain text, with a blank line between paragraphs. */
  body: string;
};

export type ShelfStory = Story & { paras: string[]; words: number; minutes: number };

export const STORIES_A: readonly Story[] = [lighthouseCat, nightTrain, moonGarden, littleBoat, libraryAfterDark, bakeryDawn];
export const STORIES_B: readonly Story[] = [cloudShepherd, hotSprings, lanternFestival, greenhouseRain, whaleSong, snowCabin];

const WORDS_PER_MINUTE = 160; // somebody reading in bed, not in a hurry
const SHORTEST = 4;

export function toShelf(story: Story): ShelfStory {
  const words = story.body.split(/\s+/).filter(Boolean).length;
  return {
    ...story,
    paras: story.body.split(/\n\s*\n/).map((para) => para.trim()),
    words,
    minutes: Math.max(SHORTEST, Math.round(words / WORDS_PER_MINUTE)),
  };
}

/** In the order of the shelf, which is also the order of "Next story". */
export const STORIES: readonly ShelfStory[] = [...STORIES_A, ...STORIES_B].map(toShelf);
