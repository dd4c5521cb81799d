import { appPictures, appThumbs, categoryPictures, categoryThumbs, heroPictures, scenePictures } from '@/generated/pictures';

export type SceneId = keyof typeof scenePictures;
export type AppArtId = keyof typeof appPictures;
/** A picture bundled with the app, as image views and the canvas load it. */
export type Picture = number;

export const scenes: Partial<Record<SceneId, Picture>> = scenePictures;
export const SCENE_IDS = Object.keys(scenePictures) as SceneId[];
export const SCENE_TITLES: Partial<Record<SceneId, string>> = {};
export const categoryArt = categoryPictures;
export const heroes = heroPictures;
export const heroForNow = (_date = new Date()): Picture => heroes.morning;
export const appArt: Partial<Record<string, Picture>> = appPictures;
export const sceneArt: Record<SceneId, Picture> = scenePictures;
export const textureArt: Record<string, { map: Picture; normal: Picture }> = {};
export const SCENE_LIST: { id: SceneId; title: string }[] = [];

const thumbs: Partial<Record<string, Picture>> = { ...appThumbs, ...categoryThumbs };
export const thumb = (key: string, fallback?: Picture) => thumbs[key] ?? fallback;
