/*
 * In a browser the app's own engine is used, without looking for a native one.
 */
import { ownEngine } from '@/engine';
import { OwnEngineView } from '@/engine/OwnEngineView';
import type { EngineView as EngineViewType, GameEngine } from './engine.types';

export const engine: GameEngine = ownEngine;
export const EngineView: EngineViewType = OwnEngineView;
