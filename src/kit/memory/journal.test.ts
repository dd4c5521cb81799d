import { useJournal } from './journal';

test('the newest record comes first, with an id and time of its own, and can be removed', () => {
  const { addEntry, addReleased, remove } = useJournal.getState();
  addEntry({ text: 'Rain all day.', source: 'daily-journal' });
  addEntry({ text: 'Sun at last.', source: 'daily-journal', id: 'mine', at: 1 } as Parameters<typeof addEntry>[0]);
  addReleased('burn');
  const { entries } = useJournal.getState();
  expect(entries.map(({ text }) => text)).toEqual(['Sun at last.', 'Rain all day.']);
  expect(entries[0].id).toMatch(/^[0-9a-z]{9,}$/);
  expect(entries[0].at).toBeGreaterThan(1);

  remove('entries', entries[0].id);
  expect(useJournal.getState()).toMatchObject({ entries: [{ text: 'Rain all day.' }], released: [{ method: 'burn' }] });
});
