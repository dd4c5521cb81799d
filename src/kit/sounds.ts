/*
 * Hands out generated sounds as lookups by name; the lists and instruments start empty.
 */
import { ambientSounds, effectSounds, noteSounds } from '@/generated/sounds';

export type AmbientId = keyof typeof ambientSounds;
export type AmbientSound = { id: AmbientId; label: string; icon: string };

export const AMBIENT: AmbientSound[] = [];
export const SFX: string[] = [];
export const INSTRUMENTS: Record<string, { count: number; notes: string; skip?: string }> = {};
export const AMBIENT_SOURCES: Partial<Record<string, number>> = ambientSounds;
/**
 * A name found in both maps takes its note sound, as the later spread wins.
 */
export const SOUND_SOURCES: Partial<Record<string, number>> = { ...effectSounds, ...noteSounds };
