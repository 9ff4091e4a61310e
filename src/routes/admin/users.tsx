import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/users/AdminUsersScreen').then((m) => m.AdminUsersScreen));
