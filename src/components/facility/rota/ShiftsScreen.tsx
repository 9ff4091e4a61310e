import { useState, type ReactNode } from 'react';

import { loadStaff } from '@/components/account/permissions/staff';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import { useLoad, useLoadParts } from '@/core/data/useLoad';
import { rowsOf } from '@/core/rules/answers';
import { localDateKey } from '@/core/rules/days';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { RecordState } from '@/ui/lists/RecordState';
import { Rows } from '@/ui/lists/Rows';
import { Screen } from '@/ui/screens/Screen';
import { SectionHeader } from '@/ui/SectionHeader';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';

import { ChooseCoverSheet } from './ChooseCoverSheet';
import { CoverSheet } from './CoverSheet';
import { approvalWith, type RotaDesk } from './decisions';
import { LeaveCard } from './LeaveCard';
import { LeaveSheet } from './LeaveSheet';
import {
  cancelledUpcomingShifts,
  eligibleCover,
  isPending,
  isRotaManager,
  orderRequests,
  previousDateKey,
  readLeave,
  readShift,
  readSubstitution,
  rotaLoadError,
  staffName,
  upcomingShifts,
  type Shift,
  type ShiftSubstitution,
} from './rota';
import { SwapCard } from './SwapCard';
import { UpcomingShifts } from './UpcomingShifts';

/** One's own shifts, cover and leave; for who manages the rota, everybody's requests too. */
export function ShiftsScreen() {
  const me = useAuthStore(({ user }) => userIdOf(user) ?? '');
  const isManager = useAuthStore(({ user }) => isRotaManager(user?.role));
  const facilityId = useFacilityId();
  const rota = useLoadParts(
    me,
    { shifts: loadShifts },
    {
      swaps: async () =>
        rowsOf(await enterpriseSchedulingApi.listSubstitutions({ mine: !isManager }), readSubstitution),
      leave: async () => rowsOf(await enterpriseSchedulingApi.listLeave({ mine: !isManager }), readLeave),
    },
  );
  const staff = useLoad(isManager && facilityId && rota.data ? facilityId : null, () => loadStaff(facilityId), {
    on: 'open',
    fail: 'Could not load your team',
  });
  const [covering, setCovering] = useState<Shift>();
  const [choosing, setChoosing] = useState<ShiftSubstitution>();
  const [isAskingLeave, setAskingLeave] = useState(false);
  const { run, busy } = useAction();
  const { refresh } = rota;

  const desk: RotaDesk = {
    me,
    isManager,
    nameOf: (userId) => {
      const member = staff.data?.find((one) => one.userId === userId);
      return member ? staffName(member) : 'A colleague';
    },
    busy,
    decide: (id, { send, ok, fail }) => run(id, () => send(id), { ok, fail, refresh }),
  };
  const chooseCover = (swap: ShiftSubstitution) => {
    // Who was told to add staff first comes back once that is done.
    const hasNobody = staff.data && !eligibleCover(staff.data, swap).length;
    if (staff.error || hasNobody) void staff.refresh();
    setChoosing(swap);
  };
  const approveWith = ({ id }: ShiftSubstitution, toStaffUserId: string) => {
    setChoosing(undefined);
    desk.decide(id, approvalWith(toStaffUserId));
  };

  return (
    <Screen
      scroll
      title="My shifts"
      subtitle="Rota, cover and leave"
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
      onRefresh={refresh}
    >
      <RecordState
        of={{ ...rota, accessError: null }}
        skeletons={3}
        whenStale="error"
        failAlways={rotaLoadError(rota.error, 'Could not load your shifts')}
      >
        {({ shifts, swaps, leave, failed }) => (
          <Columns>
            <Column>
              <UpcomingShifts {...shifts} swaps={swaps} onAskCover={setCovering} />
            </Column>
            <Column>
              <Stack gap="sm">
                <SectionHeader title="Leave" actionLabel="Request leave" onAction={() => setAskingLeave(true)} />
                <Requests failure={failed.leave} fail="Could not load leave" onRetry={refresh} empty={NO_LEAVE}>
                  {orderRequests(leave)
                    .filter((one) => !isManager || one.staffUserId === me || isPending(one))
                    .map((one) => (
                      <LeaveCard key={one.id} leave={one} desk={desk} />
                    ))}
                </Requests>
              </Stack>
              <Stack gap="sm">
                <SectionHeader title="Swap requests" />
                <Requests failure={failed.swaps} fail="Could not load swap requests" onRetry={refresh} empty={NO_SWAPS}>
                  {orderRequests(swaps).map((swap) => (
                    <SwapCard key={swap.id} swap={swap} desk={desk} onChooseCover={chooseCover} />
                  ))}
                </Requests>
              </Stack>
            </Column>
          </Columns>
        )}
      </RecordState>
      {covering && (
        <CoverSheet
          shift={covering}
          swaps={rota.data?.swaps}
          refresh={refresh}
          onClose={() => setCovering(undefined)}
        />
      )}
      {isAskingLeave && (
        <LeaveSheet
          asked={rota.data?.leave?.filter(({ staffUserId }) => staffUserId === me)}
          refresh={refresh}
          onClose={() => setAskingLeave(false)}
        />
      )}
      {choosing && (
        <ChooseCoverSheet
          swap={choosing}
          staff={staff}
          hasFacility={!!facilityId}
          onChoose={(userId) => approveWith(choosing, userId)}
          onClose={() => setChoosing(undefined)}
        />
      )}
    </Screen>
  );
}

async function loadShifts() {
  // From yesterday: the facility's day may lag the device's.
  const shifts = rowsOf(await enterpriseSchedulingApi.myShifts({ from: previousDateKey(localDateKey()) }), readShift);
  return { upcoming: upcomingShifts(shifts), cancelled: cancelledUpcomingShifts(shifts).length };
}

const NO_LEAVE = { title: 'No leave requests', description: 'Leave you request will show here with its status.' };
const NO_SWAPS = { title: 'No swap requests', description: 'Requests you make or need to review will show up here.' };

interface RequestsProps {
  failure?: Error;
  fail: string;
  onRetry: () => void;
  empty: EmptyStateProps;
  children: ReactNode[];
}

function Requests({ failure, fail, onRetry, empty, children }: RequestsProps) {
  if (failure) {
    return (
      <EmptyState
        fill={false}
        variant="error"
        title={fail}
        description={rotaLoadError(failure, fail)}
        actionLabel="Try again"
        onAction={onRetry}
      />
    );
  }
  return children.length ? <Rows>{children}</Rows> : <EmptyState fill={false} {...empty} />;
}
