import {
  appPictures,
  appThumbs,
  categoryPictures,
  categoryThumbs,
  heroPictures,
  scenePictures,
  texturePictures,
} from '@/generated/pictures';

/** A picture of the app, as image views and the canvas load it. */
export type Picture = number;
export type SceneId = keyof typeof scenePictures;
type TextureFile = keyof typeof texturePictures;
export type TextureName = Exclude<TextureFile, `${string}-n`>;

/** The scenes offered where one of them is chosen, in their order there. */
export const SCENE_TITLES = {
  'lake-dawn': 'Lake at Dawn',
  lavender: 'Lavender Fields',
  'beach-sunset': 'Beach Sunset',
  'forest-path': 'Forest Path',
  'cherry-blossom': 'Cherry Blossoms',
  aurora: 'Northern Lights',
  'desert-dunes': 'Desert Dunes',
  waterfall: 'Hidden Waterfall',
  lighthouse: 'Lighthouse',
  balloons: 'Balloon Valley',
  autumn: 'Autumn Park',
  'rice-terraces': 'Rice Terraces',
  'snowy-village': 'Snowy Village',
  meadow: 'Wildflower Meadow',
  underwater: 'Coral Reef',
  'night-sky': 'Milky Way',
  greenhouse: 'Greenhouse',
  'reading-nook': 'Reading Nook',
  'mountain-ridges': 'Blue Ridges',
  tulips: 'Tulip Fields',
  bamboo: 'Bamboo Grove',
  island: 'Lone Island',
  'moon-garden': 'Moon Garden',
  'river-valley': 'River Valley',
} satisfies Partial<Record<SceneId, string>>;

export type TitledSceneId = keyof typeof SCENE_TITLES;

export const SCENE_IDS = Object.keys(SCENE_TITLES) as TitledSceneId[];
export const scenes = tableOf(SCENE_IDS, (id): Picture => scenePictures[id]);

export const sceneArt = tableOf(sortedKeys(scenePictures), (id): Picture => scenePictures[id]);
export const SCENE_LIST = sortedKeys(scenePictures).map((id) => ({ id, title: titleOf(id) }));

export const categoryArt = tableOf(
  ['breathe', 'meditate', 'fidget', 'satisfying', 'create', 'puzzle', 'classic', 'arcade', 'music', 'sleep', 'mind'],
  (id): Picture => categoryPictures[id],
);

export const heroes = tableOf(['morning', 'afternoon', 'evening', 'night'], (time): Picture => heroPictures[time]);

export function heroForNow(date = new Date()): Picture {
  const hour = date.getHours();
  if (hour < 5 || hour >= 21) return heroes.night;
  if (hour < 11) return heroes.morning;
  return hour < 17 ? heroes.afternoon : heroes.evening;
}

/** By app id. An entry without a picture of its own has none here. */
export const appArt: Readonly<Partial<Record<string, Picture>>> = tableOf(sortedKeys(appPictures), (id) => appPictures[id]);

/** The colours of a surface and the bumps that light falls on. */
export const textureArt = tableOf(
  sortedKeys(texturePictures).filter((file): file is TextureName => !file.endsWith('-n')),
  (name) => ({ map: texturePictures[name] as Picture, normal: texturePictures[`${name}-n`] as Picture }),
);

/** The small copy of a picture, for drawing it at 200 px or less. */
export function thumb<Fallback = undefined>(key: `apps/${string}` | `categories/${string}`, fallback?: Fallback) {
  const [folder, id] = key.split('/');
  const thumbs: Partial<Record<string, Picture>> = folder === 'apps' ? appThumbs : categoryThumbs;
  return thumbs[id] ?? (fallback as Fallback);
}

function sortedKeys<Key extends string>(table: Record<Key, Picture>) {
  return (Object.keys(table) as Key[]).sort();
}

/** Each value is looked up when it is first needed: an app that starts shows few of its pictures. */
function tableOf<Key extends string, Value>(keys: readonly Key[], value: (key: Key) => Value) {
  const table = {} as Record<Key, Value>;
  for (const key of keys) Object.defineProperty(table, key, { enumerable: true, get: () => value(key) });
  return table as Readonly<Record<Key, Value>>;
}

/** "lake-dawn" is "Lake Dawn". */
function titleOf(id: string) {
  return id
    .split('-')
    .map((word) => word[0].toUpperCase() + word.slice(1))
    .join(' ');
}
