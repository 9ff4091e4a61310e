import { buildChronologicalTimelineEntries } from './timeline';

test('notes and addenda stand once each, the undated first and then by time', () => {
  const note = { noteId: 'n', createdAt: '2026-01-02T09:00:00Z', structured: { plan: 'Rest', assessment: 'Flu' } };
  const entries = buildChronologicalTimelineEntries({
    addendums: [
      { addendumId: 17, timestamp: ' ', createdAt: '2026-01-03T09:00:00Z', content: 'Better ' },
      { addendumId: 17, timestamp: '2026-01-03T09:00:00Z', text: 'Better' },
      { content: '  ' },
      null,
    ],
    consultationNotes: [note, 'Seen with her mother'],
    clinicalNotes: [note],
  });
  expect(entries.map(({ id, noteTypeLabel, content }) => [id, noteTypeLabel, content])).toEqual([
    ['cnote-1', 'Consult Note', 'Seen with her mother'],
    ['n', 'Consult Note', 'ASSESSMENT: Flu\nPLAN: Rest'],
    ['17', 'Addendum', 'Better'],
  ]);
});
