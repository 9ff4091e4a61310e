/*
 * Turns the loose fields of a notification and the reader's role into an address in the app, or
 * into nothing. The fields are first brought into a Notice, then an ordered table of rules is
 * searched and the first match builds the route. Exact types stand near the top and broad word
 * matches further down, so moving a rule can change where others lead. Ids reach an address only
 * through segmentOf.
 */
import type { Href } from 'expo-router';

import { fieldsOf, text } from '@/core/base/readers';

/** What of a notification decides where it leads. */
interface Notice {
  /**
   * In lower case, and '' when missing, so the rules must spell their words in lower case.
   */
  type: string;
  /**
   * Kept in its own case, unlike the type.
   */
  url: string;
  role: string | undefined;
  /** The first of these fields that names a record, fit to stand in an address. */
  id: (...fields: string[]) => string | undefined;
}

type Test = (notice: Notice) => boolean;
/**
 * The test picks the rule; the route may still answer undefined, and then no later rule is tried.
 */
type Rule = [holds: Test, route: (notice: Notice) => Href | undefined];

const typeIs =
  (...types: string[]): Test =>
  ({ type }) =>
    types.includes(type);
const typeHas =
  (...words: string[]): Test =>
  ({ type }) =>
    words.some((word) => type.includes(word));
const urlHas =
  (...words: string[]): Test =>
  ({ url }) =>
    words.some((word) => url.includes(word));
const either =
  (...tests: Test[]): Test =>
  (notice) =>
    tests.some((holds) => holds(notice));

const always = (href: Href) => () => href;

/**
 * Opens the consultation if the notice names one, else the given list. A referenceId stands in for
 * a missing consultationId, so this suits only rules where the reference is a consultation.
 */
const consultOr =
  (otherwise: Href) =>
  ({ id }: Notice): Href => {
    const consultation = id('consultationId', 'referenceId');
    return consultation ? `/consult/${consultation}` : otherwise;
  };

/** The first rule that holds decides, also when it leads nowhere. */
const RULES: Rule[] = [
  [typeIs('patient_joined_queue', 'zero_doctors_online_alert'), ({ role }) => queueOf(role)],
  [typeIs('support_ticket_incoming', 'ticket_escalation'), always('/support-tickets')],
  [
    ({ type, url }) => type.startsWith('academy_') || url.startsWith('/academy'),
    ({ role = '' }) => (['medicine_store_attendant', 'pharmacy_admin'].includes(role) ? '/training' : undefined),
  ],
  [
    typeIs('intake_emergency_escalation', 'intake_emergency_pre_arrival'),
    ({ id, url }) => {
      // The field comes first, then the url's query. The name must follow ? or &, so
      // '?mysessionId=1' gives nothing, while '?x=1&sessionId=ab_1.c:d-e' gives ab_1.c:d-e. The
      // match passes through segmentOf too, which refuses '..'.
      const session = id('sessionId') ?? segmentOf(/[?&]sessionId=([\w.:-]+)/.exec(url)?.[1]);
      return session ? `/emergency/${session}` : undefined;
    },
  ],
  [typeIs('care_team_message', 'care_team_reply'), always('/care-team-inbox')],
  [
    typeIs('new_message', 'team_message', 'chat_message'),
    ({ id }) => {
      const conversation = id('conversationId', 'referenceId');
      return conversation ? `/messages/${conversation}` : '/messages';
    },
  ],
  [typeIs('walk_in'), always('/(tabs)/walkins')],
  [
    typeIs('whatsapp_triage', 'critical_result_escalation'),
    ({ id }) => {
      // Here a referenceId is not taken for a consultation: a whatsapp_triage with only
      // referenceId 'r1' opens the queue.
      const consultation = id('consultationId');
      return consultation ? `/consult/${consultation}` : '/(tabs)/queue';
    },
  ],
  [typeIs('appointment_late_release'), always('/(tabs)/queue')],
  [either(typeHas('appointment'), urlHas('schedule')), consultOr('/(tabs)/schedule')],
  [
    typeIs(
      'critical_vitals',
      'care_station_alert',
      'inpatient_alert',
      'inpatient_deterioration',
      'high_news2_alert',
      'clinical_alert',
    ),
    (notice) => admissionOf(notice) ?? '/(tabs)/rounds',
  ],
  [
    (notice) => Boolean(admissionOf(notice)) && either(urlHas('admission'), typeHas('admission', 'inpatient'))(notice),
    (notice) => admissionOf(notice),
  ],
  [
    either(urlHas('prescription', 'platform-pharmacist'), typeHas('prescription', 'controlled')),
    ({ id }) => {
      const prescription = id('prescriptionId', 'referenceId');
      return prescription ? `/prescription/${prescription}` : '/(tabs)/prescriptions';
    },
  ],
  [
    (notice) =>
      Boolean(notice.id('consultationId', 'referenceId')) &&
      either(urlHas('consult'), typeHas('consult', 'queue'))(notice),
    consultOr('/(tabs)/queue'),
  ],
  [either(urlHas('consult'), typeHas('consult')), always('/(tabs)/queue')],
  [either(typeHas('lab'), urlHas('lab', 'result')), consultOr('/(tabs)/lab')],
  [either(typeHas('rpm', 'alert'), urlHas('rpm', 'alert', 'monitor')), always('/alerts')],
  [either(typeHas('queue'), urlHas('queue')), always('/(tabs)/queue')],
  [either(typeHas('delivery'), urlHas('delivery', 'dispatch')), always('/(tabs)/deliveries')],
  [({ type, url }) => type.startsWith('security') || url.includes('security'), always('/(tabs)/profile')],
  [typeIs('test_push'), always('/notifications')],
];

/** Where a notification's fields lead this role, if anywhere. */
export function notificationRoute(data: unknown, role: string | undefined): Href | undefined {
  const fields = fieldsOf(data);
  const notice: Notice = {
    type: String(fields.type ?? '').toLowerCase(),
    url: String(fields.url ?? ''),
    role,
    // Names are tried in the order given. A value that segmentOf refuses counts as missing, so the
    // next name gets its turn.
    id: (...names) => names.map((name) => segmentOf(fields[name])).find(Boolean),
  };
  // Order decides: 'lab_result_ready' with the url '/schedule/2' meets the schedule rule before
  // the lab rule and opens the schedule. When no rule holds, the result is undefined.
  return RULES.find(([holds]) => holds(notice))?.[1](notice);
}

/** Whatever the server calls an id stays one segment of the address: none leads to another screen. */
function segmentOf(id: unknown): string | undefined {
  const segment = text(id);
  // Encoding leaves dots alone, so '.' and '..' have to be refused outright. Slashes, ? and # are
  // encoded: 'a/b' becomes a%2Fb. Colons are put back, as they don't split a segment.
  return segment && !/^\.\.?$/.test(segment) ? encodeURIComponent(segment).replaceAll('%3A', ':') : undefined;
}

/**
 * Serves both as a test and as a route in the table. Since a referenceId counts too, the general
 * admission rule also asks for a matching word in the type or url.
 */
function admissionOf({ id }: Notice): Href | undefined {
  const admission = id('admissionId', 'referenceId');
  return admission ? `/admission/${admission}` : undefined;
}

function queueOf(role: string | undefined): Href | undefined {
  if (role === 'midwife') return undefined;
  // An unknown role is given the queue, a known one outside this list the board, as with
  // hospital_admin.
  const hasQueue = !role || ['doctor', 'nurse', 'receptionist', 'care_home_nurse'].includes(role);
  return hasQueue ? '/(tabs)/queue' : '/(tabs)/board';
}
