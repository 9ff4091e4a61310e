/** The AI's conversation about the patient's history, and how far it has got. */
import type { IntakeTurn } from '@/core/api/endpoints/intakeRoutes';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { recordsOf, textsOf } from '@/core/rules/answers';

import { formatGapDomainLabel } from './gapLabels';

export interface IntakeTranscriptEntry {
  sender: 'ai' | 'patient' | 'staff';
  senderName: string;
  text: string;
  timestamp: 'Just now' | 'Now';
  /** The patient's own words, and no button's. */
  isTyped?: boolean;
}

/** One answer to the assistant, typed or given by a button. */
export interface Turn extends Pick<IntakeTurn, 'message' | 'action' | 'skipDomain'> {
  isTyped?: boolean;
}

export const assistantLine = (words: string, timestamp: 'Just now' | 'Now' = 'Now'): IntakeTranscriptEntry => ({
  sender: 'ai',
  senderName: 'Quenmara Hx Intake Assistant',
  text: words,
  timestamp,
});

export interface IntakeProgress {
  percent: number;
  /** Once it is, it stays so for this patient. */
  isCompleted: boolean;
  /** The key of what the assistant is asking about. */
  currentDomain?: string;
  missingDomains: string[];
  /** What is still open, in words. */
  gaps: string[];
}

export const NO_PROGRESS: IntakeProgress = { percent: 0, isCompleted: false, missingDomains: [], gaps: [] };
export const COMPLETED = { percent: 100, isCompleted: true };

/** Until the server calls it complete, it never looks so. */
const NEARLY = 95;

export const progressAtCreation = (walkIn: Loose): IntakeProgress => ({
  ...NO_PROGRESS,
  currentDomain: text(walkIn.currentDomain),
  percent: typeof walkIn.progress === 'number' ? Math.min(NEARLY, walkIn.progress) : 0,
  ...(isComplete(walkIn) && COMPLETED),
});

/** What a reply doesn't speak of stays as it was. */
export function progressAfter(before: IntakeProgress, reply: Loose): IntakeProgress {
  const { missing } = fieldsOf(reply.completeness);
  return {
    percent: Math.min(NEARLY, reportedPercent(reply.completeness) ?? before.percent + 20),
    isCompleted: before.isCompleted,
    currentDomain: text(reply.currentDomain)?.trim() ?? before.currentDomain,
    missingDomains: Array.isArray(missing) ? textsOf(missing) : before.missingDomains,
    gaps: Array.isArray(reply.historyGaps) ? recordsOf(reply.historyGaps).flatMap(gapLabel) : before.gaps,
    ...(isComplete(reply) && COMPLETED),
  };
}

export const replyText = (reply: Loose): string =>
  text(reply.aiResponse, reply.message, reply.reply) ?? 'Thank you. I have recorded that in the clinical Hx brief.';

const isComplete = (answer: Loose) => answer.isComplete === true || answer.completed === true;

/** The server counts in shares as well as in percent. */
function reportedPercent(completeness: unknown): number | undefined {
  if (typeof completeness === 'number') return Math.round(completeness <= 1 ? completeness * 100 : completeness);
  const { percent } = fieldsOf(completeness);
  return typeof percent === 'number' ? Math.round(percent) : undefined;
}

const gapLabel = ({ domain, label }: Loose) =>
  typeof domain === 'string' ? [text(label) ?? formatGapDomainLabel(domain)] : [];
