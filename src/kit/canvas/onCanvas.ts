import { type ComponentType, lazy } from 'react';
import { canvasReady } from '@/platform/canvas';

/** A component that may draw on a canvas: it loads when it is first shown, after the canvas library. */
export const onCanvas = <Props extends object>(load: () => Promise<{ default: ComponentType<Props> }>) =>
  lazy(() => canvasReady().then(load));
