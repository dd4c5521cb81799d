import type { Motion } from './motion.types';

const GRAVITY = 9.81;

/** A phone's browser reports motion as events of the window. They may come more often than asked for. */
export const { onMotion }: Motion = {
  onMotion(listener) {
    const report = ({ accelerationIncludingGravity: pull }: DeviceMotionEvent) => {
      if (pull) listener({ x: (pull.x ?? 0) / GRAVITY, y: (pull.y ?? 0) / GRAVITY, z: (pull.z ?? 0) / GRAVITY });
    };
    window.addEventListener('devicemotion', report);
    return () => window.removeEventListener('devicemotion', report);
  },
};
