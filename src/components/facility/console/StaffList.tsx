import { allowSignOff, RADIOLOGY_RELEASE, type StaffMember } from '@/components/account/permissions/staff';
import type { ReadResult } from '@/core/data/useReading';
import { dots, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListState } from '@/ui/lists/ListState';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { SectionHeader } from '@/ui/SectionHeader';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

interface StaffListProps {
  facilityId: string;
  of: ReadResult<StaffMember[]>;
  isRadiology: boolean;
  canDesignate: boolean;
}

export function StaffList({ facilityId, of: staff, isRadiology, canDesignate }: StaffListProps) {
  const { run, busy } = useAction({ exclusive: true });
  const toggleDoctorRadiologyRelease = ({ userId, releasesImaging }: StaffMember) =>
    run(userId, () => allowSignOff(facilityId, userId, !releasesImaging), {
      ok: releasesImaging
        ? 'Reporting radiologist sign-off revoked'
        : `Designated as Reporting Radiologist (${RADIOLOGY_RELEASE})`,
      fail: 'Could not update radiologist sign-off authority',
      buzz: 'success',
      refresh: staff.refresh,
    });
  return (
    <Stack top="lg" gap="sm">
      <SectionHeader title="Staff" />
      <ListState
        of={staff}
        isEmpty={!staff.data?.length}
        whenStale="nothing"
        empty={{ emoji: '👥', title: 'No staff yet', description: 'Invite your team to get started.' }}
      >
        <Rows equal={340}>
          {staff.data?.map((member) => (
            <Card key={member.userId} gap="sm">
              <CardHead
                title={member.name || member.email || 'Staff'}
                caption={dots(titleCase(member.role), member.email)}
              >
                {!!member.status && <StatusBadge status={member.status} />}
              </CardHead>
              {isRadiology && member.role === 'doctor' && (
                <SignOff
                  isDesignated={member.releasesImaging}
                  isBusy={busy(member.userId)}
                  onToggle={canDesignate ? () => toggleDoctorRadiologyRelease(member) : undefined}
                />
              )}
            </Card>
          ))}
        </Rows>
      </ListState>
    </Stack>
  );
}

interface SignOffProps {
  isDesignated: boolean;
  isBusy: boolean;
  /** Only for who may designate. */
  onToggle?: () => void;
}

function SignOff({ isDesignated, isBusy, onToggle }: SignOffProps) {
  const label = isDesignated ? 'Revoke Sign-Off' : 'Grant Sign-Off';
  return (
    <>
      {isDesignated ? (
        <Caption text="✓ Designated Reporting Radiologist" tone="primary" />
      ) : (
        <Caption text="Doctor (non-reporting unless designated)" />
      )}
      <SmallButtons
        buttons={[
          !!onToggle && {
            label: isBusy ? 'Saving…' : label,
            variant: isDesignated ? 'outline' : 'secondary',
            loading: isBusy,
            onPress: onToggle,
          },
        ]}
      />
    </>
  );
}
