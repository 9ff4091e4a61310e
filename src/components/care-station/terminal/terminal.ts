import { fieldsOf, isRecord, text } from '@/core/base/readers';
import { recordsOf, rowsOf, wordOf } from '@/core/rules/answers';
import { toDate, twoDigits } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

export type TerminalSession = ReturnType<typeof readTerminal>;

export function readTerminal(answer: unknown) {
  const terminal = fieldsOf(answer);
  const statuses = [terminal, terminal.queueStatus, terminal.consultation].map((part) => fieldsOf(part).status);
  return {
    status: text(terminal.status),
    /** The doctor waits for rapid tests. */
    isTesting: statuses.includes('diagnostics'),
    order: isRecord(terminal.diagnosticOrder) ? readOrder(terminal.diagnosticOrder) : undefined,
    doctorName: text(terminal.doctorName, fieldsOf(terminal.doctor).name),
    messages: rowsOf(terminal.messages, readMessage),
  };
}

function readMessage(answer: unknown, place: number) {
  const message = fieldsOf(answer);
  const at = toDate(message.createdAt);
  return {
    id: firstStr(message.id, message.messageId) ?? `at-${place}`,
    message: text(message.content, message.message) ?? '',
    sent: text(message.senderRole, message.role) === 'patient' || message.sentByPatient === true,
    senderName: text(message.senderName),
    timestamp: at ? `${twoDigits(at.getHours())}:${twoDigits(at.getMinutes())}` : undefined,
  };
}

export type RapidTestOrder = ReturnType<typeof readOrder>;

function readOrder(answer: unknown) {
  const order = fieldsOf(answer);
  return {
    orderId: wordOf(order.orderId),
    patientName: text(order.patientName),
    urgent: order.urgent === true,
    tests: recordsOf(order.tests).map(({ key, name, canPerformOnSite }) => ({
      key: text(key) ?? '',
      name: text(name, key) ?? 'Test',
      isReferral: canPerformOnSite === false,
    })),
  };
}

export const INCUBATION_SECONDS = 600;

export interface CassetteReading {
  result?: string;
  notes?: string;
}

/** An order on the bench. It lasts as long as a step-in, so it must outlive the change of view when one ends. */
export interface Incubation {
  orderId: string;
  /** In epoch milliseconds: the screen is usually off meanwhile, and a count of ticks would stand still. */
  endsAt: number;
  isAnnounced: boolean;
  /** By the test's key. */
  readings: Record<string, CassetteReading>;
}
