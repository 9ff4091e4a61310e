import { patientConsultPhase, resolvePhysicalQueueStage } from './consultPhase';

test.each<[Parameters<typeof patientConsultPhase>, string]>([
  [['in_progress', 'd1', true, { careChannels: { clinical: { status: 'Closed' } } }], 'done'],
  [['ONGOING'], 'live'],
  [['waiting', 'd1'], 'doctor_ready'],
  [['waiting'], 'queued'],
  [['scheduled'], 'intake'],
  [[undefined, null, true], 'queued'],
])('%j is in the phase %s', (given, phase) => expect(patientConsultPhase(...given)).toBe(phase));

test.each<[Parameters<typeof resolvePhysicalQueueStage>, string]>([
  [['cancelled', true, true], 'completed'],
  [['active', true, true], 'recalled_to_room'],
  [['testing', true], 'results_ready'],
  [['testing'], 'in_lab'],
  [['unattended'], 'triage'],
])('%j is at the stage %s', (given, stage) => expect(resolvePhysicalQueueStage(...given)).toBe(stage));
