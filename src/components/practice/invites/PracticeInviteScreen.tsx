import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { Column, Columns } from '@/ui/Columns';
import { Freshness } from '@/ui/Freshness';
import { ListState } from '@/ui/lists/ListState';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { Tiles } from '@/ui/Tiles';

import { WithPractice, type ActivePractice } from '../WithPractice';
import { InviteLinks } from './InviteLinks';
import { loadFunnel, loadInvites } from './invites';
import { NewInviteCard, type CreatedInvite } from './NewInviteCard';
import { ShownOnceCard } from './ShownOnceCard';

/** Links by which patients join the practice: made, passed on, followed and revoked. */
export const PracticeInviteScreen = () => (
  <WithPractice
    title="Invite a patient"
    closed={{ emoji: '✉️', description: 'You can invite patients once your practice is active.' }}
  >
    {(practice) => <Invites practice={practice} />}
  </WithPractice>
);

function Invites({ practice: { practiceId: id, name } }: { practice: ActivePractice }) {
  const invites = useCachedQuery(`pro.practice.invites.${id}`, () => loadInvites(id));
  const funnel = useCachedQuery(`pro.practice.inviteFunnel.${id}`, () => loadFunnel(id));
  const refresh = () => Promise.all([invites.refresh(), funnel.refresh()]);
  // Whoever has the address can join: it is held here, and nowhere on the device.
  const [created, setCreated] = useState<CreatedInvite>();
  const links = invites.data ?? [];
  const made = funnel.data?.sent ?? 0;
  return (
    <Screen
      scroll
      gap="md"
      title="Invite a patient"
      subtitle={name}
      page={created?.url}
      back="/(tabs)"
      headerRight={<HeaderActions />}
      refreshing={invites.isRefreshing}
      onRefresh={() => void refresh()}
    >
      <Freshness of={invites} offline="You're offline — showing your last synced invites" isShown={links.length > 0} />
      <Columns>
        <Column>
          {created && (
            <ShownOnceCard
              key={created.url}
              created={created}
              practiceName={name}
              onDone={() => setCreated(undefined)}
            />
          )}
          <Section title="New invite link">
            <NewInviteCard practiceId={id} refresh={refresh} onCreated={setCreated} />
          </Section>
        </Column>
        <Column>
          <Section title="How your invites are doing">
            <Tiles
              tiles={[
                { label: 'Created', value: funnel.data?.sent, hint: 'Links minted', tone: 'neutral' },
                { label: 'Opened', value: funnel.data?.opened, hint: 'Consent screen seen', tone: 'secondary' },
                { label: 'Joined', value: funnel.data?.joined, hint: 'On your panel', tone: 'primary' },
                { label: 'Booked', value: funnel.data?.converted, hint: 'Went on to consult', tone: 'accent' },
              ]}
            />
          </Section>
          <Section title="Your invite links">
            <ListState
              of={invites}
              isEmpty={!links.length}
              skeletons={3}
              whenStale={links.length ? 'nothing' : 'replace'}
              empty={NO_LINKS}
            >
              <InviteLinks practiceId={id} links={links} refresh={refresh} />
              {made > links.length && (
                <Notice
                  tone="warning"
                  text={`${links.length} of ${made} links are listed here.`}
                  note="An older one may still let people join your practice."
                />
              )}
            </ListState>
          </Section>
        </Column>
      </Columns>
    </Screen>
  );
}

const NO_LINKS = {
  emoji: '✉️',
  title: 'No invite links yet',
  description: 'Create one above and send it to your patient.',
};
