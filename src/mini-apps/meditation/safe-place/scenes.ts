import { SCENE_LIST } from '@/kit';

/** Nothing for a place that is no longer there. */
export const titleOf = (scene: string) => SCENE_LIST.find(({ id }) => id === scene)?.title;
