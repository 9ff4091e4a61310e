import type { ProfessionalCredential } from '@/core/session/practitioner';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { canRenew, expiryLine, licenceLabel, registryLine } from './licences';

/** A licence, how it stands, and its renewal when that is due. */
export function LicenceCard({ licence, onRenew }: { licence: ProfessionalCredential; onRenew: () => void }) {
  return (
    <Card gap="md">
      <CardHead title={licenceLabel(licence.type)} caption={[registryLine(licence), expiryLine(licence)]}>
        <StatusBadge status={licence.verificationStatus ?? 'pending'} />
      </CardHead>
      <SmallButtons
        variant="outline"
        buttons={[canRenew(licence) && { label: 'Renew this licence', onPress: onRenew }]}
      />
    </Card>
  );
}
