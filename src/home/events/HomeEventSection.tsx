import { StyleSheet, View } from 'react-native';

import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { EventBannerRow } from '@/points/events/EventBannerRow';
import { getEventVariables } from '@/points/events/eventVariables';
import { Skeleton, VoidSpace } from '@/ui/layout/Placeholders';
import { TitledSection } from '@/ui/layout/TitledSection';
import { useScreenSize } from '@/ui/layout/useScreenSize';

import { useFetchEventList } from '../homePreviewHooks';
import { SectionFailure } from '../SectionFailure';

const SECTION_PROPS = { title: '이벤트', marginTop: 0, titleMarginBottom: 20 };

/** The section of the home screen with the current events. */
export function HomeEventSection() {
  const { data: events, refetch, isLoading } = useFetchEventList();
  const { variables, isFinal } = useRemoteVariables();
  const { benefit } = variables.home;

  // The user may take part in an event on another screen or in a browser. So refetch the events when they return.
  useRefreshOnFocus(refetch);

  // Settings from the server (remote variables) say which events are shown. Show the placeholder until they are final.
  if (isLoading || !isFinal) return <HomeEventSkeleton />;
  if (events === null && benefit?.enabled) return <SectionFailure {...SECTION_PROPS} marginBottom={30} />;
  if (!events?.length) return null;
  return (
    <>
      {/* If the section is switched off, only the space below it remains. */}
      {benefit?.enabled && (
        <TitledSection {...SECTION_PROPS}>
          {events
            .filter(({ event_key }) => getEventVariables(benefit, event_key).enabled)
            .map((event) => (
              <EventBannerRow key={event.id} item={event} />
            ))}
        </TitledSection>
      )}
      <VoidSpace height={30} />
    </>
  );
}

const COLUMN_SHARE = 0.48;

function HomeEventSkeleton() {
  const { width } = useScreenSize(true);
  const column = (
    <View style={styles.column}>
      <Skeleton width={COLUMN_SHARE * width} height={120} />
      <Skeleton width={COLUMN_SHARE * width} height={14} />
      <Skeleton width={COLUMN_SHARE * (width - 100)} height={10} />
    </View>
  );
  return (
    <TitledSection {...SECTION_PROPS} marginBottom={20}>
      <View style={styles.columns}>
        {column}
        {column}
      </View>
    </TitledSection>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', justifyContent: 'space-between' },
  column: { gap: 10 },
});
