import { notificationsApi } from '@/core/api/endpoints/notifications';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { recordsOf, timeOf, wordOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export interface NotificationItem {
  /** Empty when the server gave none. */
  id: string;
  isRead: boolean;
  headline: string;
  detail?: string;
  createdAt?: number;
  /** What decides where it leads. */
  target: Loose;
}

export interface Inbox {
  items: NotificationItem[];
  /** Also of those that are older than the items. */
  unread: number;
}

export async function loadInbox(): Promise<Inbox> {
  const [list, unread] = await Promise.all([notificationsApi.list(50), notificationsApi.unreadCount()]);
  return { items: recordsOf(list).map(readNotification), unread: finiteNumber(fieldsOf(unread).count) ?? 0 };
}

function readNotification(row: Loose): NotificationItem {
  const detail = firstStr(row.body, row.message);
  return {
    id: wordOf(row.notificationId, row.id),
    isRead: Boolean(row.read),
    headline: firstStr(row.title, row.message) ?? 'Notification',
    detail: detail === row.title ? undefined : detail,
    createdAt: timeOf(row.createdAt),
    target: { ...fieldsOf(row.data), type: row.type, referenceId: row.referenceId },
  };
}

/** The list may have been read again since the tap: what it says already isn't counted twice. */
export function withMark(inbox: Inbox, id: string, isRead: boolean): Inbox {
  const { items, unread } = inbox;
  if (!items.some((item) => item.id === id && item.isRead !== isRead)) return inbox;
  return {
    items: items.map((item) => (item.id === id ? { ...item, isRead } : item)),
    unread: Math.max(0, unread + (isRead ? -1 : 1)),
  };
}

/** The latest inbox with all that was on show marked read: nobody can have seen yet what is still unread. */
export const withShownRead = (latest: Inbox, shown: Inbox): Inbox =>
  shown.items.reduce((inbox, { id }) => withMark(inbox, id, true), latest);

export const withAllRead = ({ items }: Inbox): Inbox => ({
  items: items.map((item) => ({ ...item, isRead: true })),
  unread: 0,
});

/** The inbox after its items were marked one by one: those that were refused, and all beyond them, are still unread. */
export function withRestUnread({ items, unread }: Inbox, refused: string[]): Inbox {
  const marked = items.filter(({ isRead }) => !isRead).length - refused.length;
  return {
    items: items.map((item) => ({ ...item, isRead: !refused.includes(item.id) })),
    unread: Math.max(refused.length, unread - marked),
  };
}
