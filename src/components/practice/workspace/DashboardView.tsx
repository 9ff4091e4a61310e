/*
 * Lays out the home screen of an active practice: its profile and key figures in one column, quick
 * links and the next consultations in the other. The view is given a finished dashboard and a
 * profile, and neither loads nor counts anything itself. Tiles and buttons lead on through the
 * router, and a consultation opens through openConsult. What is missing from the profile is left
 * out or replaced by a default.
 */
import { router, type Href } from 'expo-router';

import { openConsult } from '@/components/queue/links';
import { RecordCards } from '@/components/records/cards/RecordLines';
import type { PracticeProfile } from '@/components/shell/access/practiceMe';
import { formatDateTime } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Divider } from '@/ui/Divider';
import { Facts } from '@/ui/Facts';
import { Field } from '@/ui/fields/Field';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import type { PracticeDashboard } from './dashboard';

/**
 * The practice comes as a prop of its own because the one inside the dashboard may be undefined;
 * the caller settles which of the two is shown.
 */
export function DashboardView({ dashboard, practice }: { dashboard: PracticeDashboard; practice: PracticeProfile }) {
  // The figures come ready to show: patients is text and may end in a plus, and balance is already
  // formatted. upcoming is the server's count while next holds six lines at most, so the tile may
  // say 9 above a list of 6.
  const { patients, upcoming, results, balance, next } = dashboard;
  // Shared by the Patients and Results tiles, which both lead to the panel.
  const toPanel = () => router.push('/practice/panel');
  return (
    <>
      <Columns>
        <Column>
          <PracticeCard practice={practice} />
          <Tiles
            tiles={[
              { label: 'Patients', value: patients, hint: 'On your panel', tone: 'primary', onPress: toPanel },
              { label: 'Upcoming', value: upcoming, hint: 'Consults not yet closed', tone: 'secondary' },
              { label: 'Results', value: results, hint: 'Awaiting your sign-off', alarm: 'warning', onPress: toPanel },
              {
                label: 'Wallet',
                value: balance,
                hint: 'Available to withdraw',
                tone: 'accent',
                onPress: () => router.push('/practice/earnings'),
              },
            ]}
          />
        </Column>
        <Column>
          <Section title="Quick actions">
            {QUICK_ACTIONS.map(([label, href], place) => (
              <Button
                key={label}
                label={label}
                variant={place ? 'outline' : 'primary'}
                onPress={() => router.push(href)}
              />
            ))}
          </Section>
          <Section title="Next consultations">
            <RecordCards lines={next} onOpen={openConsult} />
            {!next.length && (
              <Card>
                <Text muted>Nothing scheduled or open right now.</Text>
              </Card>
            )}
          </Section>
        </Column>
      </Columns>
      <Caption text="Quenmara provides the documentation, telehealth, ordering and payment software. Where you see patients in person, the premises approvals that apply to you remain your own responsibility." />
    </>
  );
}

/**
 * The order matters: the first entry, at place 0, becomes the primary button and the others are
 * outlined. The labels also serve as React keys, so no two may be the same. The list can stand
 * below DashboardView since it is read only on render, when the module has been loaded.
 */
const QUICK_ACTIONS: [label: string, href: Href][] = [
  ['My patients', '/practice/panel'],
  ['Invite a patient', '/practice/invite'],
  ['Availability & hours', '/practice/availability'],
  ['Consultation fees & billing', '/practice/fees'],
  ['Earnings & payouts', '/practice/earnings'],
];

/**
 * The status badge and the handle appear only when they have a value; a slug of 'ada' reads p/ada.
 * The last caption tells listed from unlisted, and a missing discoverable counts as unlisted.
 */
function PracticeCard({ practice }: { practice: PracticeProfile }) {
  // The default name stands in for undefined only; an empty name would be shown as it is.
  const { name = 'My practice', specialty, status, slug, mdcnRegistrationNumber, discoverable } = practice;
  // When there is no date to format, the falsy result is passed on below, so that "Expires"
  // doesn't stand there with nothing after it.
  const expiry = formatDateTime(practice.licenceExpiresAt);
  return (
    <Card gap="md">
      <CardHead title={name} caption={specialty}>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      <Divider />
      {!!slug && (
        <Stack gap="xs">
          <Field label="Practice handle" value={`p/${slug}`} />
          <Caption text="Your full link comes with every invite you create." />
        </Stack>
      )}
      <Facts
        stacked
        facts={[
          ['MDCN registration', mdcnRegistrationNumber],
          ['Practising licence on file', expiry && `Expires ${expiry}`],
        ]}
      />
      <Caption
        text={
          discoverable
            ? 'Listed in Quenmara public discovery.'
            : 'Not listed in public search — patients reach you through the link you share.'
        }
      />
    </Card>
  );
}
