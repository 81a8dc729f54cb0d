import { useEffect, useRef, type ReactNode } from 'react';
import { AccessibilityInfo, StyleSheet, View, type TextInstance } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Colors, FontFamily } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { useModalTitleId } from './ModalLayer';

export const HEADER_HEIGHT = 50;
const ICON_TOP = (HEADER_HEIGHT - 24) / 2;

type HeaderProps = {
  isBackBtn?: boolean;
  /** If false, the back button is grey and can't be pressed. */
  isBackBtnActive?: boolean;
  title: string;
  handleBackBtnClick?: () => void;
  handleClose: () => void;
};

/** The title bar of a picker, with a button to close it. A picker with several steps also has a back button. */
export function SelectSheetHeader({
  isBackBtn = false,
  isBackBtnActive = false,
  title,
  handleBackBtnClick,
  handleClose,
}: HeaderProps) {
  const isNarrow = useIsNarrow();
  return (
    <View style={styles.header}>
      <Typography.L16
        ref={useMoveScreenReaderToNewTitle(title)}
        nativeID={useModalTitleId()}
        accessibilityRole="header"
        numberOfLines={isNarrow ? undefined : 1}
        style={[styles.title, isNarrow && styles.narrowTitle]}
      >
        {title}
      </Typography.L16>
      {isBackBtn && (
        <EventButton
          accessibilityLabel="뒤로"
          activeOpacity={1}
          disabled={!isBackBtnActive}
          hitSlop={hitSlop10}
          style={styles.back}
          onPress={handleBackBtnClick}
        >
          <Icon name="back" color={isBackBtnActive ? Colors.base.black : Colors.base.grey350} />
        </EventButton>
      )}
      <EventButton
        accessibilityLabel="닫기"
        activeOpacity={1}
        hitSlop={hitSlop10}
        style={styles.close}
        onPress={handleClose}
      >
        <Icon name="close" color={Colors.base.black} />
      </EventButton>
    </View>
  );
}

/**
 * Moves a phone's screen reader to the title of a picker when the title changes. The picker then shows another step,
 * and the button that was focused is gone. Pass the returned ref to the title.
 */
function useMoveScreenReaderToNewTitle(title: string) {
  const heading = useRef<TextInstance>(null);
  const lastTitle = useRef(title);
  useEffect(() => {
    if (isWeb || title === lastTitle.current) return undefined;
    lastTitle.current = title;
    // The timeout lets the phone draw the new title first. Otherwise the screen reader would read the old one.
    const timer = setTimeout(() => AccessibilityInfo.sendAccessibilityEvent(heading.current!, 'focus'));
    return () => clearTimeout(timer);
  }, [title]);
  return heading;
}

type ItemProps = {
  isSelected?: boolean;
  /** Makes the row grey. A tap still calls `handleListClick`, which decides what to do. */
  isDisabled?: boolean;
  children: ReactNode;
  handleListClick: () => void;
};

/** One row of a picker's list. */
export function SelectListItem({
  isSelected = false,
  isDisabled = false,
  children,
  handleListClick,
}: ItemProps) {
  return (
    <EventButton
      // Screen readers of phones use the first of these props, those of browsers the second.
      accessibilityState={{ selected: isSelected }}
      aria-current={isSelected || undefined}
      style={[styles.item, isSelected && styles.selected, isDisabled && styles.disabled]}
      onPress={handleListClick}
    >
      {children}
    </EventButton>
  );
}

const styles = StyleSheet.create({
  header: { height: HEADER_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  title: { fontFamily: FontFamily.bold, maxWidth: '75%' },
  narrowTitle: { maxWidth: '60%', fontSize: 14, lineHeight: 16, textAlign: 'center' },
  back: { position: 'absolute', left: 16, top: ICON_TOP },
  close: { position: 'absolute', right: 12, top: ICON_TOP },
  item: {
    width: '100%',
    minHeight: 52,
    padding: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
    backgroundColor: Colors.base.white,
  },
  selected: { backgroundColor: 'rgba(239, 51, 51, 0.1)' },
  disabled: { backgroundColor: Colors.base.grey200 },
});
