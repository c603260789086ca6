import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { ScrollPositionManager, type ScrollPosition } from '../../../../components/layout/ScrollPositionManager';
import { openContextMenu } from '../../../../components/menus/openMenu';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { getListKey, getListSlug } from '../EngineList';
import type { EngineListModel, EngineRow } from '../EngineListModel';
import { getRowMenuId, getTableOptionsMenuId } from '../menus';
import { ListRow } from './ListRow';
