import type { ProfessionalCredential } from '@/core/session/practitioner';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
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
    <Card gap="md">
      <Row gap="md" align="start">
        <Stack gap="xs" grow>
          <Text variant="bodyMedium">{licenceLabel(type)}</Text>
          <Text variant="caption" muted>
            {`${authority || 'Registry'} · ${registrationNumber ?? ''}`}
          </Text>
          {!!expiry && (
            <Text variant="caption" muted>
              {expiry}
            </Text>
          )}
        </Stack>
        <StatusBadge status={verificationStatus ?? 'pending'} />
      </Row>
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
