/*
 * Gives callers the types, the hook and the component of a material without loading or drawing
 * one: the images are null, `ready` stays false, and nothing is rendered whatever the props.
 */
import type { SkImage, SkPath } from '@shopify/react-native-skia';
import type { SharedValue } from 'react-native-reanimated';

export type LoadedMaterial = { name: string; map: SkImage | null; normal: SkImage | null; ready: boolean };

export const useMaterial = (name: string): LoadedMaterial => ({ name, map: null, normal: null, ready: false });

export type MaterialProps = {
  material: LoadedMaterial;
  path?: SkPath;
  scale?: number;
  shine?: number | SharedValue<number>;
  bumpiness?: number;
  tint?: readonly [number, number, number, number];
  light?: readonly [number, number];
  exposure?: number;
  fallback?: string;
};

export function Material(_props: MaterialProps) {
  return null;
}
