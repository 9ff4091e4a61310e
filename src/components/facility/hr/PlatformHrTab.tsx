import { useState } from 'react';

import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useNow } from '@/ui/useNow';

import { BackOffice } from '../BackOffice';
import { loadAuditLog, loadPresence, loadRoleCounts, loadRoster, ROSTER_LIMIT, type Person } from './people';
import { PersonCard } from './PersonCard';

const EMPTY = {
  people: {
    emoji: '👥',
    title: 'No platform staff returned',
    description: 'Accounts with a platform role (admin, HR, accounting, IT, support) appear here.',
  },
  activity: {
    emoji: '🗂️',
    title: 'No recent activity',
    description: 'Audited actions by platform staff appear here, most recent first.',
  },
};

const EVERY_MINUTE = { interval: 60_000 };

export function PlatformHrTab() {
  const [segment, setSegment] = useState<keyof typeof EMPTY>('people');
  const presence = usePoll(loadPresence, EVERY_MINUTE);
  const roles = usePoll(loadRoleCounts, EVERY_MINUTE);
  const people = usePoll(loadRoster, EVERY_MINUTE);
  const activity = usePoll(loadAuditLog, EVERY_MINUTE);
  const shown = { people, activity }[segment];
  const { present, leave } = presence.data ?? {};
  const now = useNow(60_000);

  return (
    <BackOffice
      context="People"
      liveLabel="platform roster"
      main={people}
      stats={{ Present: present, 'On leave': leave }}
      figures={[presence, roles]}
      tiles={[
        { label: 'Active accounts', value: roles.data?.reduce((sum, { count }) => sum + count, 0), alarm: 'primary' },
        { label: 'Present', value: present, alarm: 'secondary' },
        { label: 'On leave', value: leave, alarm: 'warning' },
      ]}
      parts={{
        options: [
          { value: 'people', label: 'People', badge: people.data?.length },
          { value: 'activity', label: 'Activity' },
        ],
        value: segment,
        onChange: setSegment,
      }}
      open={{ of: shown, isEmpty: !shown.data?.length, empty: EMPTY[segment] }}
      onTheWeb="Onboarding a new platform account, offboarding a leaver (including reassigning their open clinical work), mandatory-leave workflows, per-person credential records and the AI performance synthesis are all handled on the web dashboard."
    >
      {segment === 'people' ? (
        <Roster people={people.data ?? []} counts={roles.data ?? []} />
      ) : (
        activity.data?.map(({ id, action, userId, at, subject }) => {
          const actor = people.data?.find((person) => person.id === userId)?.name ?? userId;
          return (
            <Card key={id}>
              <CardHead title={action} caption={[dots(actor, timeAgo(at, now) || 'Time not recorded'), subject]} />
            </Card>
          );
        })
      )}
    </BackOffice>
  );
}

const Roster = ({ people, counts }: { people: Person[]; counts: { role: string; count: number }[] }) => (
  <>
    {counts.length > 0 && (
      <Card title="Active accounts by role">
        <Facts facts={counts.map(({ role, count }) => [titleCase(role), count])} />
      </Card>
    )}
    <Section title="Roster">
      <Row equal={340} gap="md">
        {people.map((person) => (
          <PersonCard key={person.id} person={person}>
            <Caption text={dots(person.title, person.department)} />
            <Caption text={person.lacksMfa && 'MFA not enrolled'} tone="warning" />
            {person.lastLogin ? (
              <AgeCaption of="Last seen" since={person.lastLogin} />
            ) : (
              <Caption text="Never signed in" />
            )}
          </PersonCard>
        ))}
      </Row>
    </Section>
    <Caption
      text={
        people.length >= ROSTER_LIMIT &&
        `Showing the first ${ROSTER_LIMIT} accounts the server returned. Use the web dashboard to search the full roster.`
      }
    />
  </>
);
