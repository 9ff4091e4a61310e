import { useState } from 'react';

import { PriorVisitDetailSheet } from '@/components/queue/visit/PriorVisitDetailSheet';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { clinicApi } from '@/core/api/endpoints/clinics';
import { schedulingApi } from '@/core/api/endpoints/scheduling';
import { useLoad } from '@/core/data/useLoad';
import { formatDateTime } from '@/core/rules/time';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { ListState } from '@/ui/lists/ListState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Sheet } from '@/ui/sheets/Sheet';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';

import { WorkingHoursEditor } from '../hours/WorkingHoursEditor';
import {
  addendaAfter,
  cancelOf,
  groupByDay,
  isUpcoming,
  loadAgenda,
  MOST_READ,
  titleOf,
  type Appointment,
} from './agenda';
import { AppointmentCard, type AppointmentSheet } from './AppointmentCard';
import { BookingSheet } from './BookingSheet';
import { RescheduleSheet } from './RescheduleSheet';

const ADDENDUM_ROLES = ['clinic_admin', 'doctor', 'nurse', 'receptionist'];

/** The appointments of the coming three weeks and, for a doctor, the hours in which they can be booked. */
export function ScheduleScreen() {
  const user = useAuthStore((session) => session.user);
  const facilityId = useFacilityId();
  const isDoctor = user?.role === 'doctor';
  const canAddAddenda = !!facilityId && ADDENDUM_ROLES.includes(user?.role ?? '');
  const [tab, setTab] = useState<'upcoming' | 'all'>('upcoming');
  const agenda = useLoad(tab, () => loadAgenda(tab === 'all'), { fail: 'Could not load appointments' });
  const [open, setOpen] = useState<{ sheet: AppointmentSheet; appointment: Appointment }>();
  const [isBooking, setBooking] = useState(false);
  const { run, busy } = useAction();
  const { refresh, update } = agenda;
  const close = () => setOpen(undefined);
  // As it is by now: it may have been moved or cancelled since.
  const chosen = open && (agenda.data?.find(({ id }) => id && id === open.appointment.id) ?? open.appointment);

  const upcoming = agenda.data?.filter(isUpcoming);
  const listed = (tab === 'all' ? agenda.data : upcoming) ?? [];

  const cancel = (appointment: Appointment) =>
    run(appointment.id, () => schedulingApi.cancel(appointment.id), {
      step: cancelOf(appointment),
      ok: 'Appointment cancelled',
      fail: 'Could not cancel',
      about: appointment.patientName,
      then: () => {
        // On a bad line the agenda can't be read again, and would go on offering it.
        update((all) => all.map((one) => (one.id === appointment.id ? { ...one, status: 'cancelled' } : one)));
        close();
      },
      refresh,
    });
  const addAddendum = async ({ id }: Appointment, content: string) => {
    const answer = await clinicApi.addAppointmentAddendum(facilityId, id, { content });
    update((all) =>
      all.map((one) =>
        one.id === id ? { ...one, addendums: addendaAfter(one.addendums, answer, content, user) } : one,
      ),
    );
  };

  return (
    <Screen
      scroll
      title={isDoctor ? 'My schedule' : 'Appointments'}
      subtitle={isDoctor ? '21-day revisits & working hours' : "Your facility's 21-day appointments"}
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      <Columns>
        <Column>
          <Row between wrap>
            <Text variant="heading" role="heading">
              {tab === 'all' ? 'All appointments' : 'Upcoming appointments'}
            </Text>
            <SmallButtons buttons={[{ label: '+ Book Revisit', onPress: () => setBooking(true) }]} />
          </Row>
          <SegmentedTabs
            wraps
            options={[
              { value: 'upcoming', label: 'Upcoming', badge: upcoming?.length },
              { value: 'all', label: 'All (incl. Completed)', badge: agenda.data?.length },
            ]}
            value={tab}
            onChange={setTab}
          />
          <Caption
            tone="warning"
            text={
              agenda.data?.length === MOST_READ &&
              `Only ${MOST_READ} appointments are listed here. There may be more: see the web dashboard.`
            }
          />
          <ListState
            of={agenda}
            isEmpty={!listed.length}
            skeletons={2}
            empty={{
              emoji: '📅',
              title: 'No upcoming appointments',
              description: 'Booked appointments will show up here grouped by day.',
            }}
          >
            {groupByDay(listed).map(({ title, appointments }) => (
              <Section key={title} title={title}>
                {appointments.map((appointment, place) => (
                  <AppointmentCard
                    key={appointment.id || place}
                    appointment={appointment}
                    isDoctor={isDoctor}
                    canAddAddenda={canAddAddenda}
                    onOpen={(sheet) => setOpen({ sheet, appointment })}
                  />
                ))}
              </Section>
            ))}
          </ListState>
        </Column>
        {isDoctor && (
          <Column>
            <WorkingHoursEditor />
          </Column>
        )}
      </Columns>

      {isBooking && (
        <BookingSheet
          facilityId={facilityId}
          agenda={agenda.data}
          refresh={refresh}
          onClose={() => setBooking(false)}
        />
      )}
      <Subject name={chosen?.patientName}>
        <PriorVisitDetailSheet
          visible={open?.sheet === 'record'}
          consultationId={chosen?.consultationId}
          onAddendumSaved={refresh}
          onClose={close}
        />
        {chosen && open.sheet === 'reschedule' && (
          <RescheduleSheet appointment={chosen} refresh={refresh} onClose={close} />
        )}
        {chosen && open.sheet === 'cancel' && (
          <ConfirmSheet
            visible
            danger
            title="Cancel appointment"
            text="Cancel this appointment? The patient will be notified."
            verb="Cancel appointment"
            cancel="Keep"
            busy={busy(chosen.id)}
            onConfirm={() => cancel(chosen)}
            onClose={close}
          >
            <CardHead title={titleOf(chosen)} caption={formatDateTime(chosen.startAt)} />
          </ConfirmSheet>
        )}
        {chosen && open.sheet === 'addenda' && (
          <Sheet visible title="Clinic Appointment Addenda" onClose={close}>
            <TimestampedAddendaCard
              title="Timestamped Appointment Addenda"
              addendums={chosen.addendums}
              canAdd={canAddAddenda}
              subject={`appointment ${chosen.id}`}
              refresh={refresh}
              onSubmit={(content) => addAddendum(chosen, content)}
            />
          </Sheet>
        )}
      </Subject>
    </Screen>
  );
}
