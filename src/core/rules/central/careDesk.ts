/**
 * Holds the care desk's list tabs and status steps, joins pages of tickets and words waiting
 * times.
 */
export const CENTRAL_TICKET_TABS = [
  { key: 'open', label: 'Open' },
  { key: 'in_progress', label: 'In progress' },
  { key: 'resolved', label: 'Resolved' },
  { key: 'all', label: 'All' },
] as const;

export interface TicketStatusAction {
  status: string;
  label: string;
}

const START = { status: 'in_progress', label: 'Start' };
const RESOLVE = { status: 'resolved', label: 'Resolve' };
const REOPEN = { status: 'open', label: 'Reopen' };

/**
 * Keyed by the present status. Any other status, a missing one included, offers no action.
 */
const STATUS_ACTIONS = new Map<unknown, TicketStatusAction[]>([
  ['open', [START, RESOLVE]],
  ['in_progress', [RESOLVE, REOPEN]],
  ['resolved', [REOPEN]],
]);

export const ticketStatusActions = (status: unknown): TicketStatusAction[] => STATUS_ACTIONS.get(status) ?? [];

/** The list with a further page; a ticket that moved onto it meanwhile is not shown twice. */
export function mergeTicketPages<Ticket extends { ticketId?: string }>(existing: Ticket[], next: Ticket[]): Ticket[] {
  // Missing ids are kept out of the set, so tickets without one are always added. Repeats within
  // the new page itself are not removed.
  const known = new Set(existing.map(({ ticketId }) => ticketId).filter(Boolean));
  return [...existing, ...next.filter(({ ticketId }) => !known.has(ticketId))];
}

/** "7 min", "1 h 5 min", "2 h". */
export function formatWaitMinutes(minutes: unknown): string {
  if (typeof minutes !== 'number' || !Number.isFinite(minutes) || minutes < 0) return '—';
  // Rounded before it is split into hours, so 59.5 becomes 60 and reads "1 h", never "60 min".
  const whole = Math.round(minutes);
  if (whole < 60) return `${whole} min`;
  const rest = whole % 60;
  return `${Math.floor(whole / 60)} h${rest ? ` ${rest} min` : ''}`;
}
