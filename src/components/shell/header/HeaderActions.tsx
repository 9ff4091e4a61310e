import { router } from 'expo-router';

import { formatBadgeCount } from '@/core/data/urgentBadges';
import { useUrgentBadges } from '@/core/data/useUrgentBadges';
import { usesCareTeamInbox, usesRpmAlerts } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { ProNavMenuButton } from '../navigation/ProNavMenuButton';
import { HeaderIcon } from './HeaderIcon';
import { EnvelopeIcon } from './headerIcons';
import { NotificationBell } from './NotificationBell';

/** The right end of a screen's header: what is urgent for the person's role, the bell and the menu. */
export function HeaderActions({ showMenu = true }: { showMenu?: boolean }) {
  const { color } = useTheme();
  const role = useAuthStore(({ user }) => user?.role);
  const { counts, stale } = useUrgentBadges();
  const alerts = counts.rpm_alerts ?? counts.critical_results;
  return (
    <Row>
      {usesCareTeamInbox(role) && (
        <HeaderIcon
          label={withCount('Care team inbox', counts.unread_messages)}
          count={counts.unread_messages}
          stale={stale}
          onPress={() => router.push('/care-team-inbox')}
        >
          <EnvelopeIcon color={color.primary} />
        </HeaderIcon>
      )}
      {usesRpmAlerts(role) && (
        <HeaderIcon
          label={withCount('RPM alerts', alerts)}
          count={alerts}
          stale={stale}
          onPress={() => router.push('/alerts')}
        >
          <Text aria-hidden allowFontScaling={false} tone="danger" style={{ fontSize: 18 }}>
            ❤
          </Text>
        </HeaderIcon>
      )}
      <NotificationBell />
      {showMenu && <ProNavMenuButton />}
    </Row>
  );
}

const withCount = (label: string, count = 0) => [label, formatBadgeCount(count)].filter(Boolean).join(', ');
