/*
 * Exhibits for the permission guide and for the error screen, once for each of three error types.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { PermissionGuideModal, type PermissionGuideHandle } from '@/shell/splash/PermissionGuideModal';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

import type { Exhibit } from './exhibit';

/** The guide to the app's permissions. It appears at the first launch on a phone. */
function PermissionGuide() {
  const guide = useRef<PermissionGuideHandle>(null);
  // The guide opens through its handle, which exists only after mounting, hence the effect.
  useEffect(() => guide.current?.open(), []);
  return <PermissionGuideModal ref={guide} onConfirm={() => undefined} />;
}

/**
 * The list of types yields the names `error-js`, `error-network` and `error-server`.
 */
export const start: Exhibit[] = [
  { name: 'permission-guide', render: PermissionGuide },
  ...['js', 'network', 'server'].map((type) => ({
    name: `error-${type}`,
    render: () => (
      <View style={{ height: 700 }}>
        <ErrorScreen type={type} resetError={() => undefined} />
      </View>
    ),
  })),
];
