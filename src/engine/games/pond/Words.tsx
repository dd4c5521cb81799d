import { useEffect, useState } from 'react';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { fadeIn, fadeOut } from '@/kit/look/motion';
import { space } from '@/kit/look/theme';

/** Height kept free for them above the system's bar. */
export const WORDS_HEIGHT = 76;

const WORDS = {
  hello: 'This game is still on its way.\nUntil it comes, here is a quiet pond to touch.',
  stayed: 'You stayed a while,\nand the flowers came together.',
};

const READING_MS = 6000;

/** A quiet line under the flowers: what this is, and later that someone has stayed. It leaves by itself. */
export function Words({ touched, stayed, color, bottom }: { touched: boolean; stayed: boolean; color: string; bottom: number }) {
  const [read, setRead] = useState<keyof typeof WORDS>();
  const said = stayed ? 'stayed' : 'hello';
  const leaving = stayed || touched;
  useEffect(() => {
    if (!leaving) return;
    const timer = setTimeout(() => setRead(said), READING_MS);
    return () => clearTimeout(timer);
  }, [said, leaving]);

  if (read === said) return null;
  return (
    <Animated.View
      key={said}
      entering={fadeIn(900, 300)}
      exiting={fadeOut(900)}
      accessibilityLiveRegion="polite"
      style={{ position: 'absolute', left: space.xl, right: space.xl, bottom: bottom + space.lg, pointerEvents: 'none' }}
    >
      <T variant="caption" center color={color}>
        {WORDS[said]}
      </T>
    </Animated.View>
  );
}
