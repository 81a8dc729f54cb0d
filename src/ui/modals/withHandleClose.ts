import { Children, cloneElement, Fragment, isValidElement, type ReactNode } from 'react';

type Closable = { handleClose?: () => void };

/** Hands the closing action to each direct child, so that a block inside a modal can close it. */
export const withHandleClose = (children: ReactNode, handleClose: () => void) =>
  Children.map(children, (child) =>
    isValidElement<Closable>(child) && child.type !== Fragment ? cloneElement(child, { handleClose }) : child,
  );
