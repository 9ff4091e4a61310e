import { theatreApi } from '@/core/api/endpoints/theatre';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

import { tailOf, whoIs } from '../board/references';

export interface TheatreCase {
  id: string;
  procedure: string;
  patient: string;
  roomId?: string;
  bookedAt?: number;
  status: string;
  priority: string;
  /** Which phases of the surgical safety checklist are signed; nothing for a case without one. */
  checklist?: { signIn: boolean; timeOut: boolean; signOut: boolean };
  countsStatus?: string;
  /** Nothing where the server doesn't say. */
  hasPreop?: boolean;
  isRestricted: boolean;
}

export interface TheatreRoom {
  id?: string;
  name?: string;
}

export interface TheatreBoard {
  date?: string;
  cases: TheatreCase[];
  rooms: TheatreRoom[];
}

export async function loadTheatreBoard(facilityId: string): Promise<TheatreBoard> {
  const { date, cases, rooms } = fieldsOf(await theatreApi.board(facilityId));
  return {
    date: firstStr(date),
    cases: rowsOf(cases, readCase),
    rooms: rowsOf(rooms, ({ roomId, name }) => ({ id: firstStr(roomId), name: firstStr(name, roomId) })),
  };
}

export const loadTheatreCases = async (facilityId: string) => rowsOf(await theatreApi.cases(facilityId), readCase);

function readCase(booking: Loose, place: number): TheatreCase {
  const number = firstStr(booking.theatreCaseNumber);
  const phases = booking.sscPhases;
  return {
    id: firstStr(booking.caseId, booking.id) ?? `case-${place}`,
    procedure: firstStr(fieldsOf(booking.procedure).text, booking.procedureText) ?? 'Procedure not recorded',
    patient: whoIs(firstStr(booking.patientName, number && `Case ${number}`), booking.patientId),
    roomId: firstStr(booking.roomId),
    bookedAt: timeOf(booking.createdAt),
    status: firstStr(booking.status) ?? 'booked',
    priority: firstStr(booking.priority) ?? '',
    checklist: isRecord(phases)
      ? { signIn: !!phases.signIn, timeOut: !!phases.timeOut, signOut: !!phases.signOut }
      : undefined,
    countsStatus: firstStr(booking.countsStatus),
    hasPreop: typeof booking.preopRecorded === 'boolean' ? booking.preopRecorded : undefined,
    isRestricted: booking.capabilityRestricted === true,
  };
}

export const roomOf = ({ roomId }: TheatreCase, rooms: TheatreRoom[] = []): string | undefined =>
  roomId && (rooms.find(({ id }) => id === roomId)?.name ?? `Room ${tailOf(roomId)}`);
