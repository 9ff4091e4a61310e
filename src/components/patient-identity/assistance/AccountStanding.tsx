import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { formatVerificationTierLabel } from '@/core/rules/identity/verification';
import { Caption } from '@/ui/Caption';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { FacePhotoButton } from '../capture/FacePhotoButton';
import type { LiveFaceCapture } from '../capture/takeFacePhoto';
import type { AssistedAccount } from './useAssistedAccount';

/** What has been verified of the patient, and the face photo where it is missing. */
export function AccountStanding({ account }: { account: AssistedAccount }) {
  const { patientId, overview, write, reload } = account;
  const { ninLocked, ninLast4, tier, phoneVerified, hasFacePhoto, lockedFields = 'name, DOB, gender, NIN' } = overview;
  const identity = ninLocked
    ? `Full Legal Name & Digital ID Verified${ninLast4 ? ` (*${ninLast4})` : ''}`
    : `Tier ${tier} · ${formatVerificationTierLabel(tier)}`;

  const savePhoto = ({ dataUrl }: LiveFaceCapture) =>
    write('photo', () => patientAssistanceApi.capturePatientFacePhoto(patientId, { facePhotoDataUrl: dataUrl }), {
      ok: 'Live face photo captured and saved.',
      fail: 'Could not upload live face photo',
      then: () => reload(),
    });

  return (
    <>
      <StatusBadge label={identity} tone={ninLocked ? 'warning' : 'neutral'} dot={false} />
      <Row wrap>
        <StatusBadge
          label={phoneVerified ? 'Phone Verified' : 'Phone Unverified'}
          tone={phoneVerified ? 'success' : 'neutral'}
          dot={false}
        />
        <StatusBadge
          label={hasFacePhoto ? 'Live Face Photo' : 'Missing Face Photo'}
          tone={hasFacePhoto ? 'success' : 'warning'}
          dot={false}
        />
      </Row>
      {!hasFacePhoto && <FacePhotoButton save={savePhoto} />}
      {ninLocked && (
        <Caption
          text={`NIMC NIN verification is active. Locked fields (${lockedFields}) cannot be altered by staff; phone, address, emergency contact, preferences, and follow-up visits remain editable.`}
        />
      )}
    </>
  );
}
