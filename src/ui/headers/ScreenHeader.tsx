import { useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { SIGN_UP_FIRST, SIGN_UP_SECOND } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10, hitSlop5 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';

import { HeaderStyles } from './HeaderStyles';
import { useGoBack } from './useGoBack';

const { Container, HeaderLeftWrapper, ArrowIcon, CloseIcon, Title, HeaderRightWrapper, Text } = HeaderStyles;

/** The screens that send an analytics event when the user presses the back button. */
const BACK_EVENTS: Record<string, { airbridge: string; action: string } | undefined> = {
  [SIGN_UP_FIRST]: { airbridge: 'signup_page1_back_click', action: '회원가입 1페이지 뒤로가기 클릭' },
  [SIGN_UP_SECOND]: { airbridge: 'signup_page2_back_click', action: '회원가입 2페이지 뒤로가기 클릭' },
};

export type ScreenHeaderProps = {
  /** Shows a cross instead of the back arrow. */
  isClose?: boolean;
  isBorderBottom?: boolean;
  /** May be URI-encoded. */
  title?: string;
  /** Replaces the title. */
  children?: ReactNode;
  rightButtonText?: string;
  rightButtonColor?: string;
  /** Shows an arrow after `rightButtonText`. */
  rightButtonIcon?: boolean;
  /** Any other control. It is placed between the text button and the icon buttons. */
  rightComponent?: ReactNode;
  /** Shows an icon button for sharing the screen. */
  rightButtonShare?: boolean;
  /** Shows an icon button for writing a post. */
  rightButtonWrite?: boolean;
  /** Replaces the normal action of the left button, which goes back. */
  handleLeftClick?: () => void;
  /** Called by all buttons on the right, except for `rightComponent`. */
  handleRightClick?: () => void;
  isLeftDisabled?: boolean;
  /** Called if the user presses the left button while it is disabled. */
  handleDisabledLeftClick?: () => void;
};

/** The usual header of a screen: a back button, a title, and optional buttons on the right. */
export function ScreenHeader({
  isClose,
  isBorderBottom,
  title = '',
  children,
  rightButtonText,
  rightButtonColor = Colors.base.grey500,
  rightButtonIcon,
  rightComponent,
  rightButtonShare,
  rightButtonWrite,
  handleLeftClick,
  handleRightClick,
  isLeftDisabled,
  handleDisabledLeftClick,
}: ScreenHeaderProps) {
  const { name, params } = useRoute();
  const goBack = useGoBack();

  /** Handles a press of the left button, which normally goes back. */
  function handleLeftPress(): void {
    if (isLeftDisabled) {
      handleDisabledLeftClick?.();
      return;
    }
    const event = BACK_EVENTS[name];
    if (event) {
      const { from } = (params ?? {}) as { from?: string };
      logAction(event.airbridge, event.action, { from });
    }
    if (handleLeftClick) handleLeftClick();
    else goBack();
  }

  const isRightWide = !!rightButtonText || !!rightComponent || (rightButtonShare && rightButtonWrite);
  return (
    <Container isBorderBottom={isBorderBottom}>
      {children ?? (
        <Title accessibilityRole={title ? 'header' : undefined} style={isRightWide && styles.narrowTitle}>
          {decodeTitle(title)}
        </Title>
      )}
      <HeaderLeftWrapper>
        <BackButton
          {...(isClose && { 'aria-label': '닫기' })}
          activeOpacity={1}
          hitSlop={hitSlop5}
          onPress={handleLeftPress}
          style={styles.leftControl}
        >
          {isClose ? <CloseIcon /> : <ArrowIcon />}
        </BackButton>
      </HeaderLeftWrapper>
      <HeaderRightWrapper>
        {!!rightButtonText && (
          <EventButton hitSlop={hitSlop10} onPress={handleRightClick}>
            <Text color={rightButtonColor}>{rightButtonText}</Text>
          </EventButton>
        )}
        {rightButtonIcon && (
          // Screen readers skip this arrow, because the text button before it does the same.
          <Pressable accessible={false} tabIndex={-1} onPress={handleRightClick} style={styles.indicator}>
            <Icon name="arrow_right" size={16} />
          </Pressable>
        )}
        {rightComponent}
        {rightButtonShare && <IconButton icon="share" label="공유하기" onPress={handleRightClick} />}
        {rightButtonWrite && <IconButton icon="write" label="글쓰기" onPress={handleRightClick} />}
      </HeaderRightWrapper>
    </Container>
  );
}

type IconButtonProps = { icon: 'share' | 'write'; label: string; onPress?: () => void };

function IconButton({ icon, label, onPress }: IconButtonProps) {
  return (
    <EventButton aria-label={label} hitSlop={hitSlop10} onPress={onPress} style={styles.iconButton}>
      <Icon name={icon} />
    </EventButton>
  );
}

/** Decodes a title that is URI-encoded. Any other title is returned as it is. */
function decodeTitle(title: string): string {
  try {
    return decodeURIComponent(title);
  } catch {
    return title; // This happens to a title with a per cent sign that is not encoded, such as "50% 할인".
  }
}

const styles = StyleSheet.create({
  leftControl: { width: 52, height: 52 },
  narrowTitle: { paddingHorizontal: 84 },
  indicator: { marginLeft: 10 },
  iconButton: { marginLeft: 12 },
});
