import { router } from 'expo-router';

import { notificationRoute } from '@/components/shell/alerts/notificationRoute';
import { markNotificationReadDurably, notificationsApi } from '@/core/api/endpoints/notifications';
import { getErrorMessage } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { useUnreadCount } from '@/core/data/useUnreadCount';
import { useAuthStore } from '@/core/session/authStore';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import {
  type Inbox,
  loadInbox,
  type NotificationItem,
  withAllRead,
  withMark,
  withRestUnread,
  withShownRead,
} from './inbox';

/** The notifications, with read marks that show at once and are taken back only when the server refuses them. */
export function useInbox() {
  const role = useAuthStore(({ user }) => user?.role);
  const inbox = useLoad('notifications', loadInbox, { fail: 'Could not load notifications' });
  const { update, reload } = inbox;
  const { refresh: refreshBell } = useUnreadCount({ enabled: false });
  const { run } = useAction();

  const markRead = ({ id, headline }: NotificationItem) => {
    const send = () => {
      update((now) => withMark(now, id, true));
      return markNotificationReadDurably(id);
    };
    return run(`read ${id}`, send, {
      about: headline,
      ok: (mark) => (mark === 'queued' ? { message: 'Marked read — this will sync when you reconnect.' } : null),
      fail: 'Could not mark this notification as read. Please retry.',
      refresh: refreshBell,
      otherwise: () => update((now) => withMark(now, id, false)),
    });
  };

  /** The place opens whatever becomes of the mark: it may be an emergency. */
  const tap = (item: NotificationItem) => {
    if (!item.isRead && item.id) void markRead(item);
    const route = notificationRoute(item.target, role);
    if (route) router.push(route);
  };

  async function markEach({ items }: Inbox) {
    const ids = items.filter(({ isRead }) => !isRead).map(({ id }) => id);
    const marks = await Promise.allSettled(ids.map((id) => markNotificationReadDurably(id)));
    return { ids, refused: ids.filter((_, place) => marks[place]?.status === 'rejected') };
  }

  async function markWithoutAll(shown: Inbox, failure: unknown) {
    const { ids, refused } = await markEach(shown);
    if (!refused.length && ids.length >= shown.unread) {
      return toast.info('Marked read — changes will sync when you reconnect.');
    }
    update(() => withRestUnread(shown, refused));
    toast.error(getErrorMessage(failure, 'Some notifications could not be marked read. Please retry.'));
  }

  const markAll = (shown: Inbox) =>
    run('all', async () => {
      update(withAllRead);
      const latest = withShownRead(await loadInbox().catch(() => shown), shown);
      if (latest.items.some(({ isRead }) => !isRead)) {
        update(() => latest);
        await markEach(shown);
      } else {
        await notificationsApi.markAllRead().then(reload, (failure: unknown) => markWithoutAll(shown, failure));
      }
      void refreshBell();
    });

  return { inbox, tap, markAll };
}
