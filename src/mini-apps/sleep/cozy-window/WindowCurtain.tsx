import { Icon, T } from '@/kit';
import { Curtain } from '../mode/Curtain';

/** Thin enough for the lamp to be guessed behind it. */
export const WindowCurtain = ({ onWake }: { onWake: () => void }) => (
  <Curtain fadeMs={4000} color="rgba(3,2,8,0.92)" onWake={onWake}>
    <Icon name="weather-night" size={34} color="rgba(184,169,255,0.4)" />
    <T variant="title" center color="rgba(232,228,246,0.46)">
      Sleep well
    </T>
    <T variant="caption" center color="rgba(166,162,196,0.62)">
      The rain has faded. Tap to wake the window.
    </T>
  </Curtain>
);
