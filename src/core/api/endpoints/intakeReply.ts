import { fieldsOf, isRecord, listOf, present, text, type Loose } from '@/core/base/readers';

/** One turn of the AI intake conversation. */
export interface IntakeReply {
  message: string;
  category?: unknown;
  currentDomain?: string;
  quickReplies?: string[];
  isComplete: boolean;
  /** From 0 to 1. */
  completeness?: number;
  completenessDetails?: IntakeCompletenessDetails;
  historyGaps?: HistoryGap[];
  questionNumber?: number;
  totalExpected?: number;
  claimedByDoctor?: true;
  doctorAssigned?: true;
  redFlags: string[];
  emergencyEscalation: boolean;
  triage?: unknown;
  emergencyDirective?: unknown;
  firstAid: FirstAidGuidance | null;
  locationContext: unknown;
  followUpRequested: boolean;
  nearestEmergencyFacilities: unknown[];
  guestToken?: string;
}

export interface IntakeCompletenessDetails {
  complete: boolean;
  /** From 0 to 100. */
  percent: number;
  filled: string[];
  missing: string[];
  missingRequired?: string[];
  declined?: string[];
  unknown?: string[];
  unavailable?: string[];
}

/** What a lay person should do until help comes, and what not. */
export interface FirstAidGuidance {
  combinedLay: string[];
  combinedDoNot: string[];
}

type HistoryGap = Loose & { domain: string };

export function normalizeIntake(answer: unknown): IntakeReply {
  const reply = fieldsOf(answer);
  const completeness = readCompleteness(reply.completeness);
  return {
    message: withoutRedactions(text(reply.message, reply.aiResponse) ?? ''),
    category: reply.category,
    currentDomain: when(isText, reply.currentDomain),
    quickReplies: textsIfListed(reply.quickReplies),
    isComplete: reply.isComplete === true,
    completeness,
    completenessDetails: readDetails([reply.completeness, reply.completenessDetails].find(isRecord), completeness),
    historyGaps: when(Array.isArray, reply.historyGaps)?.filter(isGap),
    questionNumber: when(isNumber, reply.questionNumber),
    totalExpected: when(isNumber, reply.totalExpected),
    claimedByDoctor: reply.claimedByDoctor === true || undefined,
    doctorAssigned: reply.doctorAssigned === true || undefined,
    redFlags: texts(reply.redFlags).filter((flag) => flag.trim()),
    emergencyEscalation:
      reply.emergencyDetected === true ||
      reply.emergencyEscalation === true ||
      listOf(reply.emergencyEscalation).length > 0,
    triage: present(reply.triage),
    emergencyDirective: present(reply.emergencyDirective, reply.emergencyInstructions),
    firstAid: isRecord(reply.firstAid)
      ? { combinedLay: texts(reply.firstAid.combinedLay), combinedDoNot: texts(reply.firstAid.combinedDoNot) }
      : null,
    locationContext: reply.locationContext ?? null,
    followUpRequested: reply.followUpRequested === true,
    nearestEmergencyFacilities: listOf(reply.nearestEmergencyFacilities),
    guestToken: when(isText, reply.guestToken),
  };
}

const isText = (value: unknown): value is string => typeof value === 'string';
const isNumber = (value: unknown): value is number => Number.isFinite(value);
const isGap = (value: unknown): value is HistoryGap => isRecord(value) && isText(value.domain);
const when = <Kind>(isKind: (value: unknown) => value is Kind, value: unknown) => (isKind(value) ? value : undefined);
const texts = (list: unknown) => listOf(list).filter(isText);
const textsIfListed = (list: unknown) => (Array.isArray(list) ? texts(list) : undefined);
const within = (value: number, most: number) => Math.min(most, Math.max(0, value));

/** The server counts in shares as well as in percent. */
function readCompleteness(completeness: unknown): number | undefined {
  if (isNumber(completeness)) return within(completeness > 1 ? completeness / 100 : completeness, 1);
  const { percent } = fieldsOf(completeness);
  return isNumber(percent) ? within(percent / 100, 1) : undefined;
}

function readDetails(details: Loose | undefined, completeness = 0): IntakeCompletenessDetails | undefined {
  return (
    details && {
      complete: Boolean(details.complete),
      percent: within(isNumber(details.percent) ? details.percent : Math.round(completeness * 100), 100),
      filled: texts(details.filled),
      missing: texts(details.missing),
      missingRequired: textsIfListed(details.missingRequired),
      declined: textsIfListed(details.declined),
      unknown: textsIfListed(details.unknown),
      unavailable: textsIfListed(details.unavailable),
    }
  );
}

/**
 * The assistant speaks of people by tokens such as "[NAME_REDACTED]", since it never learns who they are. Some of its
 * sentences need mending when a token goes: "[NAME_REDACTED] brings you here?" becomes "What brings you here?".
 */
const REDACTIONS: [RegExp, string][] = [
  [
    /(^|[.!?]\s+)\[NAME_REDACTED\]\s+(?=(?:is|was|has|had|are|were|can|could|will|would|do|does|did|brings|brought)\b)/gi,
    '$1What ',
  ],
  [
    /(^|[.!?]\s+)Is\s+(?=the\s+(?:main|primary)\s+(?:health\s+)?(?:problem|issue|symptom|reason|concern)\b)/g,
    '$1What is ',
  ],
  [/\b(Hello|Hi|Dear|Hey|Welcome|Thank you|Thanks),?\s*\[NAME_REDACTED\]([!.,?]?)/gi, '$1$2'],
  [/\s*\[(?:(?:NAME|PHONE|EMAIL|DOB|ID|MRN|NIN|BVN|ADDRESS|PASSPORT|INSURANCE|IP|SSN|POBOX)_)?REDACTED\]/gi, ''],
  [/[ \t]{2,}/g, ' '],
  [/\s+([,.;!?])/g, '$1'],
];

const withoutRedactions = (message: string) =>
  REDACTIONS.reduce((cleaned, [pattern, words]) => cleaned.replace(pattern, words), message).trim();
