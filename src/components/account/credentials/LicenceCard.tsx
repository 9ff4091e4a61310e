import { StyleSheet, View } from 'react-native';

import type { ProfessionalCredential } from '@/core/session/practitioner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { canRenew, expiryLine, licenceLabel } from './licences';

/** A licence, how it stands, and its renewal when that is due. */
export function LicenceCard({ licence, onRenew }: { licence: ProfessionalCredential; onRenew: () => void }) {
  const { type, authority, registrationNumber, verificationStatus } = licence;
  const expiry = expiryLine(licence);
  return (
    <Card style={{ gap: 10 }}>
      <View style={styles.head}>
        <View style={{ flex: 1, gap: 2 }}>
          <Text variant="bodyMedium">{licenceLabel(type)}</Text>
          <Text variant="caption" muted>
            {`${authority || 'Registry'} · ${registrationNumber ?? ''}`}
          </Text>
          {!!expiry && (
            <Text variant="caption" muted>
              {expiry}
            </Text>
          )}
        </View>
        <StatusBadge status={verificationStatus ?? 'pending'} />
      </View>
      {canRenew(licence) && (
        <Button
          label="Renew this licence"
          variant="outline"
          size="sm"
          fullWidth={false}
          onPress={onRenew}
          style={{ alignSelf: 'flex-start' }}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 } });
