import { Avatar } from '@/ui/Avatar';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Screen, type ScreenProps } from '@/ui/screens/Screen';
import { Subject } from '@/ui/Subject';
import { useIsWide } from '@/ui/useCentred';

interface PatientScreenProps extends Pick<ScreenProps, 'subtitle' | 'children' | 'refreshing' | 'onRefresh'> {
  name: string;
  /** Leads to another record of the same person. */
  link?: { label: string; onPress: () => void } | false;
}

/** A screen about one person in a bed, whose name stays in sight however far it is scrolled. */
export function PatientScreen({ name, link, ...screen }: PatientScreenProps) {
  // On a phone the initials give way, so that a long name is not broken.
  const hasRoom = useIsWide() || !link;
  return (
    <Subject name={name} inSheets>
      <Screen
        {...screen}
        scroll
        gap="md"
        title={name}
        headerLeft={
          <Row>
            <BackNav />
            {hasRoom && <Avatar name={name} size={40} />}
          </Row>
        }
        headerRight={link && <Button {...link} variant="outline" size="sm" fullWidth={false} />}
      />
    </Subject>
  );
}
