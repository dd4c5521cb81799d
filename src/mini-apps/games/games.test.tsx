/*
 * Checks that an id leads to the right screen name and engine game, both for names derived from
 * the id and for one looked up in the table, `NailSalon`.
 */
import type { ReactElement } from 'react';
import { gameScreen } from '.';

type Frame = ReactElement<{ underlay: ReactElement<{ game: string }> }>;

test.each([
  { id: 'bubble-wrap', screen: 'BubbleWrap', game: 'bubble_wrap' },
  { id: 'fish-tank-clean', screen: 'FishTankClean', game: 'fish_tank_clean' },
  { id: 'game-2048', screen: 'Game2048', game: 'game_2048' },
  { id: 'nail-polish', screen: 'NailSalon', game: 'nail_polish' },
  { id: 'slime', screen: 'Slime', game: 'slime' },
])('$id opens $game', ({ id, screen, game }) => {
  const { default: Screen } = gameScreen(id);
  expect(Screen.displayName).toBe(screen);
  // Calling the screen as a plain function works only while it uses no hooks.
  const frame = Screen() as Frame;
  expect(Object.keys(frame.props)).toEqual(['underlay']);
  expect(frame.props.underlay.props).toEqual({ game });
});
