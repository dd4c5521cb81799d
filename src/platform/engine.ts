import { requireNativeComponent, type TurboModule, TurboModuleRegistry } from 'react-native';
import { ownEngine } from '@/engine';
import { OwnEngineView } from '@/engine/OwnEngineView';
import type { EngineView as EngineViewType, GameEngine } from './engine.types';

/** The native engine where the app was built with it, else our own. */
const native = TurboModuleRegistry.get<GameEngine & TurboModule>('RTNGodot');

export const engine: GameEngine = native ?? ownEngine;
export const EngineView: EngineViewType = native ? requireNativeComponent('RTNGodotView') : OwnEngineView;
