import { StyleSheet } from 'react-native';
import { radius, space } from '@/kit';

const DARK = 'rgba(8,14,26,0.84)';

/** Where a scene whose things move says something: on one soft dark plate, always below the header. */
export const plate = StyleSheet.create({
  place: { position: 'absolute', top: space.md, left: space.md, right: space.md, alignItems: 'center', pointerEvents: 'box-none' },
  words: {
    maxWidth: '100%',
    gap: space.xs,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderRadius: radius.lg,
    backgroundColor: DARK,
    boxShadow: `0 0 18px 4px ${DARK}`,
  },
});
