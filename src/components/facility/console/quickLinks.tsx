/** The ways into a site's work, by the kind of site. */
import { router, type Href } from 'expo-router';
import { useState } from 'react';

import { NetworkReferralSheet } from '@/components/consult/referrals/NetworkReferralSheet';
import { QuenmaraRemoteDoctorSheet } from '@/components/consult/referrals/QuenmaraRemoteDoctorSheet';
import { useScanDesk } from '@/components/radiology/worklist/useScanDesk';
import { Button } from '@/ui/Button';
import { LinkTiles, type LinkTile } from '@/ui/LinkTiles';
import { Stack } from '@/ui/Stack';

const CREDIT_BOOK: LinkTile = ['📒', 'Credit Book (AR)', 'Pay-later balances & collections', '/facility/credit-book'];

export const LaboratoryLinks = () => (
  <LinkTiles
    title="Laboratory Site Operations"
    links={[
      ['🔬', 'Lab Workbench & QC', 'Orders, specimens, Gate #1/2 & MLSCN release', '/lab/incoming'],
      ['📦', 'Reagents & Inventory', 'Track reagents, low stock & expiry dates', '/(tabs)/inventory'],
      ['🔁', 'Referral Marketplace', 'Accept routed hospital & clinic lab requests', '/referral-marketplace'],
      ['🪪', 'Assist Walk-In Patients', 'Register walk-ins, verify ID & update info', '/patient-assist'],
      ['🖥️', 'Care Station & Kiosk', 'Front-desk & assisted check-in terminal', '/care-station'],
      ['💰', 'Laboratory Wallet', 'Balances, payouts & bank settlements', '/facility/wallet'],
      CREDIT_BOOK,
      ['🛡️', 'Staff Credentials', 'MLSCN licences & laboratory roles', '/staff-identity'],
      ['🔑', 'Staff Permissions', 'Manage bench, front-desk & validator access', '/staff-permissions'],
    ]}
  />
);

export function RadiologyLinks({ facilityId }: { facilityId: string }) {
  const { launchCounterScanDesk, isOpening } = useScanDesk({
    missing: 'Install Quenmara Counter on this device to open the Scan Desk directly.',
    failed: 'Could not open Quenmara Counter Scan Desk',
  });
  return (
    <LinkTiles
      title="Radiology Center Operations"
      links={[
        ['🩻', 'Imaging Worklist', 'Orders, 4-stage pipeline, MWL & images', '/(tabs)/imaging'],
        ['📋', 'Study Catalog', 'Modalities, prices & prep instructions', '/imaging/catalog'],
        ['✍️', 'Sign-Off Queue', 'Preliminary reports awaiting radiologist sign-off', '/imaging/signoff'],
        ['₦', 'Referral Commissions', 'Referring physician commission ledger', '/imaging/commissions'],
        CREDIT_BOOK,
        [
          '⚙️',
          'Modalities, SLAs & Credit',
          'Configure modalities, TAT & pay-later policy',
          `/facility/${encodeURIComponent(facilityId)}`,
        ],
        ['💰', 'Center Wallet', 'Balances, payouts & bank settlements', '/facility/wallet'],
        ['🔑', 'Staff Permissions', 'Manage radiographer & radiologist roles', '/staff-permissions'],
        [
          '🧾',
          isOpening ? 'Opening Counter…' : 'Counter Scan Desk',
          'Open walk-in POS, PIN claim & receipts in Counter',
          launchCounterScanDesk,
          'primary',
        ],
      ]}
    />
  );
}

const CARE_BUTTONS: [label: string, to: Href][] = [
  ['Follow-up & referral queue', '/admin/follow-ups'],
  ['Referral Marketplace 🏥', '/referral-marketplace'],
  ['Facility wallet 💰', '/facility/wallet'],
  ['Credit Book (AR) 📒', '/facility/credit-book'],
  ['Staff identity & credentials', '/staff-identity'],
  ['Staff permissions', '/staff-permissions'],
];

export function CareLinks({ facilityId }: { facilityId: string }) {
  const [sheet, setSheet] = useState<'doctor' | 'referral'>();
  const close = () => setSheet(undefined);
  return (
    <Stack>
      <LinkTiles
        title="Clinical & Care Operations"
        links={[
          ['🛏️', 'Ward & Admissions', 'Admit patients, track beds & ward charts', '/(tabs)/ward'],
          ['🤰', 'Maternity & ANC', 'Register pregnancies & antenatal visits', '/(tabs)/maternity'],
          ['👶', 'Labour & Delivery', 'Active labour board & urgent doctor cover', '/(tabs)/labour'],
          [
            '🌐',
            '24/7 Remote Doctors',
            'Instant review or scheduled Central rounds',
            () => setSheet('doctor'),
            'primary',
          ],
          ['🏥', 'Network Referrals', 'Refer to labs, pharmacies & specialists', () => setSheet('referral')],
          ['💰', 'Facility Wallet', 'Balance, payouts & settlement history', '/facility/wallet'],
        ]}
      />
      <Button
        label="🖥️ Care Station & Kiosk Outpost"
        variant="secondary"
        onPress={() => router.push('/care-station')}
      />
      {CARE_BUTTONS.map(([label, to]) => (
        <Button key={label} label={label} variant="outline" onPress={() => router.push(to)} />
      ))}
      <QuenmaraRemoteDoctorSheet visible={sheet === 'doctor'} facilityId={facilityId} onClose={close} />
      <NetworkReferralSheet visible={sheet === 'referral'} facilityId={facilityId} onClose={close} />
    </Stack>
  );
}
