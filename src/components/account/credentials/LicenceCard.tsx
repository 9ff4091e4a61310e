import type { ProfessionalCredential } from '@/core/session/practitioner';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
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
          <Caption text={`${authority || 'Registry'} · ${registrationNumber ?? ''}`} />
          {!!expiry && <Caption text={expiry} />}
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
