import { router } from 'expo-router';

import { naira } from '@/core/rules/money';
import { titleCase } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Facts, type Fact } from '@/ui/Facts';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import type { FacilitySettings } from '../settings/facilitySettings';

interface FacilityDashboardProps {
  settings: FacilitySettings;
  isOwn: boolean;
}

/** A facility at a glance: its figures, its balance and how to reach it. */
export function FacilityDashboard({ settings: { facility, wallet }, isOwn }: FacilityDashboardProps) {
  const details: Fact[] = [
    ['Type', titleCase(facility.type)],
    ['Address', facility.address],
    ['Phone', facility.phone],
    ['Email', facility.email],
  ];
  return (
    <Columns>
      <Column>
        <Tiles
          tiles={[
            { label: 'Staff', value: facility.staffCount, tone: 'secondary' },
            { label: 'Modules', value: facility.modules?.length },
          ]}
        />
        {wallet && (
          <Card gap="sm">
            <CardHead title="Billing summary" caption="Wallet balance">
              <StatusBadge label={wallet.currency} tone="neutral" dot={false} />
            </CardHead>
            <Text variant="title">{naira(wallet.balance)}</Text>
            <SmallButtons
              buttons={[
                isOwn && {
                  label: 'Manage wallet →',
                  variant: 'outline',
                  onPress: () => router.push('/facility/wallet'),
                },
              ]}
            />
          </Card>
        )}
      </Column>
      {details.some(([, value]) => value) && (
        <Column>
          <Card>
            <Facts stacked facts={details} />
          </Card>
        </Column>
      )}
    </Columns>
  );
}
