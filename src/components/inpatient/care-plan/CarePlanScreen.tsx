import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { goBackOr } from '@/ui/screens/goBackOr';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Text } from '@/ui/Text';

import { PatientScreen } from '../PatientScreen';
import { AdmissionPlan } from './AdmissionPlan';
import { parseCarePlanResource } from './carePlanResource';
import { ResidentPlan } from './ResidentPlan';

export function CarePlanScreen() {
  const resource = parseCarePlanResource(useRouteParams());
  const userId = useAuthStore((session) => userIdOf(session.user));
  const facilityId = useFacilityId();
  const key = JSON.stringify([userId, facilityId, resource]);

  if (typeof resource === 'string') return <Unavailable why={resource} />;
  if (!userId) return <Unavailable why="A signed-in user is required." />;
  if (resource.kind === 'resident') return <ResidentPlan key={key} resource={resource} />;
  if (!facilityId) return <Unavailable why="This care-plan link is unavailable." />;
  return <AdmissionPlan key={key} resource={resource} />;
}

const Unavailable = ({ why }: { why: string }) => (
  <PatientScreen name="Patient" subtitle="Care Plan">
    <Card title="Care plan unavailable" gap="md">
      <Text muted>{why}</Text>
      <Button label="Go back" variant="outline" onPress={() => goBackOr('/(tabs)')} />
    </Card>
  </PatientScreen>
);
