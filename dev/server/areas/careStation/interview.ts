/** In place of the AI: five fixed questions, and an ear for a few words that can't wait. */
import { changeVisit, type Visit } from '../../records/visits';
import type { World } from '../../world';
import { raiseEmergency } from './emergencies';

const QUESTIONS = [
  { domain: 'chiefComplaint', ask: 'What brings you here today?', into: 'hpi' },
  { domain: 'hpi.onset', ask: 'When did it begin, and is it getting better or worse?', into: 'hpi' },
  { domain: 'medications', ask: 'Which medicines are you taking, including herbal ones?', into: 'medications' },
  { domain: 'allergies', ask: 'Has any medicine ever given you a rash or trouble breathing?', into: 'allergies' },
  {
    domain: 'anythingElseForDoctor',
    ask: 'Is there anything else that the doctor should know?',
    into: 'anythingElseForDoctor',
  },
];

const RED_FLAG = /chest pain|can.?not breathe|can't breathe|unconscious|seizure|heavy bleeding/i;

const answeredOf = (visit: Visit) => Number(visit.answered ?? 0);

export function interviewOf(visit: Visit) {
  const open = visit.intakeCompleted ? [] : QUESTIONS.slice(answeredOf(visit));
  const percent = 100 * (1 - open.length / QUESTIONS.length);
  return {
    aiResponse: open[0]?.ask ?? 'Thank you. Your history is ready for the doctor.',
    currentDomain: open[0]?.domain,
    isComplete: !open.length,
    completeness: { percent, missing: open.map(({ domain }) => domain) },
  };
}

export function hearAnswer(world: World, visit: Visit, message: string, isSkipped: boolean) {
  const question = QUESTIONS[answeredOf(visit)];
  const [redFlag] = RED_FLAG.exec(message) ?? [];
  if (redFlag) raiseEmergency(world, visit, redFlag);
  if (question && !isSkipped) {
    const told = [visit.brief?.[question.into], message].filter(Boolean).join('. ');
    changeVisit(visit, { brief: { ...visit.brief, [question.into]: told }, reason: visit.reason || message });
  }
  const answered = answeredOf(visit) + 1;
  changeVisit(visit, { answered, intakeCompleted: visit.intakeCompleted || answered >= QUESTIONS.length });
  return { ...interviewOf(visit), emergencyDetected: !!redFlag };
}
