import { throwWhenUsed } from './leftOut';

// React Navigation imports these components, but only renders them in its own headers and tab bar. The app has others.

export const Badge = throwWhenUsed('Badge');
export const BottomTabBar = throwWhenUsed('BottomTabBar');
export const Button = throwWhenUsed('Button');
export const Header = throwWhenUsed('Header');
export const HeaderBackButton = throwWhenUsed('HeaderBackButton');
export const HeaderBackground = throwWhenUsed('HeaderBackground');
export const HeaderButton = throwWhenUsed('HeaderButton');
export const HeaderTitle = throwWhenUsed('HeaderTitle');
export const Label = throwWhenUsed('Label');
export const MissingIcon = throwWhenUsed('MissingIcon');
export const PlatformPressable = throwWhenUsed('PlatformPressable');

/** The height of React Navigation's own tab bar. The navigator calls this although the app has another tab bar. */
export const getTabBarHeight = () => 0;
