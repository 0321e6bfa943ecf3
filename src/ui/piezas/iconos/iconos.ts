/*
 * Turns line drawings into the icon components the interface uses, so that stroke width, default
 * size and accessibility attributes are decided in one place. Each drawing is imported from its
 * own module instead of the package index, which keeps the bundler from having to go through the
 * whole icon set. The drawing then passes through icono, which wraps it in a memoized component
 * that fills in the shared props, and the result is exported under the name screens import. Adding
 * an icon therefore takes two steps: the import and an export built with icono.
 */
import AlertTriangle from '@tabler/icons-react/icons/IconAlertTriangle';
import ArrowDown from '@tabler/icons-react/icons/IconArrowDown';
import ArrowLeft from '@tabler/icons-react/icons/IconArrowLeft';
import ArrowsExchange from '@tabler/icons-react/icons/IconArrowsExchange';
import ArrowUp from '@tabler/icons-react/icons/IconArrowUp';
import Barcode from '@tabler/icons-react/icons/IconBarcode';
import BuildingBank from '@tabler/icons-react/icons/IconBuildingBank';
import BuildingStore from '@tabler/icons-react/icons/IconBuildingStore';
import Calendar from '@tabler/icons-react/icons/IconCalendar';
import Cash from '@tabler/icons-react/icons/IconCash';
import CashRegister from '@tabler/icons-react/icons/IconCashRegister';
import ChartBar from '@tabler/icons-react/icons/IconChartBar';
import Check from '@tabler/icons-react/icons/IconCheck';
import ChevronDown from '@tabler/icons-react/icons/IconChevronDown';
import ChevronLeft from '@tabler/icons-react/icons/IconChevronLeft';
import ChevronRight from '@tabler/icons-react/icons/IconChevronRight';
import Clock from '@tabler/icons-react/icons/IconClock';
import CreditCard from '@tabler/icons-react/icons/IconCreditCard';
import DeviceDesktop from '@tabler/icons-react/icons/IconDeviceDesktop';
import DeviceFloppy from '@tabler/icons-react/icons/IconDeviceFloppy';
import Download from '@tabler/icons-react/icons/IconDownload';
import Droplet from '@tabler/icons-react/icons/IconDroplet';
import Eye from '@tabler/icons-react/icons/IconEye';
import EyeOff from '@tabler/icons-react/icons/IconEyeOff';
import FileText from '@tabler/icons-react/icons/IconFileText';
import Headphones from '@tabler/icons-react/icons/IconHeadphones';
import HelpCircle from '@tabler/icons-react/icons/IconHelpCircle';
import InfoCircle from '@tabler/icons-react/icons/IconInfoCircle';
import Keyboard from '@tabler/icons-react/icons/IconKeyboard';
import LayoutDashboard from '@tabler/icons-react/icons/IconLayoutDashboard';
import ListCheck from '@tabler/icons-react/icons/IconListCheck';
import Lock from '@tabler/icons-react/icons/IconLock';
import Message from '@tabler/icons-react/icons/IconMessage';
import Minus from '@tabler/icons-react/icons/IconMinus';
import Note from '@tabler/icons-react/icons/IconNote';
import Notebook from '@tabler/icons-react/icons/IconNotebook';
import Package from '@tabler/icons-react/icons/IconPackage';
import Palette from '@tabler/icons-react/icons/IconPalette';
import Pencil from '@tabler/icons-react/icons/IconPencil';
import Percentage from '@tabler/icons-react/icons/IconPercentage';
import Phone from '@tabler/icons-react/icons/IconPhone';
import Pin from '@tabler/icons-react/icons/IconPin';
import PlayerPause from '@tabler/icons-react/icons/IconPlayerPause';
import PlayerPlay from '@tabler/icons-react/icons/IconPlayerPlay';
import PlayerSkipBack from '@tabler/icons-react/icons/IconPlayerSkipBack';
import PlayerSkipForward from '@tabler/icons-react/icons/IconPlayerSkipForward';
import Plus from '@tabler/icons-react/icons/IconPlus';
import Printer from '@tabler/icons-react/icons/IconPrinter';
import ReceiptRefund from '@tabler/icons-react/icons/IconReceiptRefund';
import Refresh from '@tabler/icons-react/icons/IconRefresh';
import Scale from '@tabler/icons-react/icons/IconScale';
import Search from '@tabler/icons-react/icons/IconSearch';
import SearchOff from '@tabler/icons-react/icons/IconSearchOff';
import Send from '@tabler/icons-react/icons/IconSend';
import Settings from '@tabler/icons-react/icons/IconSettings';
import ShoppingCart from '@tabler/icons-react/icons/IconShoppingCart';
import Tag from '@tabler/icons-react/icons/IconTag';
import Trash from '@tabler/icons-react/icons/IconTrash';
import Truck from '@tabler/icons-react/icons/IconTruck';
import Users from '@tabler/icons-react/icons/IconUsers';
import X from '@tabler/icons-react/icons/IconX';
import { type ComponentProps, type ComponentType, createElement, memo } from 'react';

/** 20 px en botones; 17 en botones chicos; 23 en el riel. */
export type PropiedadesDeIcono = Omit<ComponentProps<'svg'>, 'ref' | 'stroke'> & { size?: number };
/**
 * What screens see. Leaving stroke out of the props means typed code can change neither line width
 * nor line colour through it; colour follows the CSS color of the surrounding text, since the
 * drawings paint with currentColor. Other svg props, such as className or style, still pass
 * through.
 */
export type Icono = ComponentType<PropiedadesDeIcono>;

/**
 * What icono accepts: the same props plus a numeric stroke, which here means line width and not
 * the colour that SVG gives that name. The wrapper writes size and stroke after the caller's
 * props, so those two win, while aria-hidden and focusable go before them and can be overridden.
 * An icon that has to be announced can pass aria-hidden={false} with a label.
 */
type Dibujo = ComponentType<PropiedadesDeIcono & { stroke?: number }>;

/** Un icono acompaña a un texto o a un botón con nombre: quien no ve la pantalla no lo necesita. */
const icono = (dibujo: Dibujo): Icono => {
  // biome-ignore lint/correctness/noComponentHookFactories: corre una vez por icono, al cargar el módulo
  const ConTrazo: Icono = ({ size = 20, ...resto }) =>
    createElement(dibujo, { 'aria-hidden': true, focusable: false, ...resto, size, stroke: 1.9 });
  // Son la mitad de lo que hay en pantalla y casi nunca cambian.
  return memo(ConTrazo);
};

/** El único con relleno: donde está, algo se puede escuchar. */
function Reproducir({ size, stroke, ...resto }: PropiedadesDeIcono & { stroke?: number }) {
  // Translates the numeric stroke into real SVG attributes: the number becomes strokeWidth and the
  // colour is currentColor. Spreading the incoming stroke directly onto the svg would put 1.9
  // where a colour belongs.
  const trazo = { fill: 'none', stroke: 'currentColor', strokeWidth: stroke };
  // Circle and triangle inherit the outline from the svg, and the triangle adds its own fill. With
  // a width of 1.9 the circle reaches 9 + 0.95 = 9.95 units from the centre, from 2.05 to 21.95,
  // so it fits the 24-unit box without clipping; a larger radius or stroke has little room left.
  // The rest of the props go last because aria-hidden and focusable arrive in them.
  return createElement(
    'svg',
    { viewBox: '0 0 24 24', width: size, height: size, ...trazo, ...resto },
    createElement('circle', { cx: 12, cy: 12, r: 9 }),
    createElement('path', { d: 'M10 8.6v6.8l5.6-3.4z', fill: 'currentColor', strokeLinejoin: 'round' }),
  );
}

// Secciones
export const IconResumen = icono(LayoutDashboard);
/**
 * These calls belong at module level: each one creates a new component type, and creating it
 * during a render would make React unmount and remount the icon every time.
 */
export const IconCart = icono(ShoppingCart);
export const IconBook = icono(Notebook);
export const IconBox = icono(Package);
export const IconTruck = icono(Truck);
export const IconCash = icono(Cash);
export const IconChart = icono(ChartBar);
export const IconUsers = icono(Users);
export const IconManual = icono(Headphones);
export const IconSucursales = icono(BuildingStore);
export const IconGear = icono(Settings);

// Mostrador y dinero
export const IconScan = icono(Barcode);
export const IconCajon = icono(CashRegister);
export const IconDevolucion = icono(ReceiptRefund);
export const IconNota = icono(Note);
export const IconPin = icono(Pin);
export const IconEspera = icono(PlayerPause);
export const IconTarjeta = icono(CreditCard);
export const IconBanco = icono(BuildingBank);
export const IconTag = icono(Tag);
export const IconScale = icono(Scale);
export const IconDrop = icono(Droplet);
export const IconPercent = icono(Percentage);

// Acciones
export const IconPlus = icono(Plus);
export const IconMenos = icono(Minus);
export const IconX = icono(X);
export const IconEdit = icono(Pencil);
export const IconTrash = icono(Trash);
export const IconLupa = icono(Search);
export const IconNoHay = icono(SearchOff);
export const IconCambio = icono(ArrowsExchange);
export const IconSend = icono(Send);
export const IconPaleta = icono(Palette);
export const IconTeclado = icono(Keyboard);
export const IconDisco = icono(DeviceFloppy);
export const IconComputadora = icono(DeviceDesktop);
export const IconImprimir = icono(Printer);
export const IconActualizar = icono(Refresh);
export const IconDescargar = icono(Download);
export const IconContinuar = icono(PlayerPlay);
export const IconRetroceder = icono(PlayerSkipBack);
export const IconAdelantar = icono(PlayerSkipForward);
/**
 * Goes through icono like the package drawings, so it receives the same size, stroke and hidden
 * attributes. Any component that accepts those props can be wrapped this way.
 */
export const IconTutorial = icono(Reproducir);
export const IconArrowDown = icono(ArrowDown);
export const IconArrowUp = icono(ArrowUp);

// Señales
export const IconCheck = icono(Check);
export const IconAlert = icono(AlertTriangle);
export const IconInfo = icono(InfoCircle);
export const IconHelp = icono(HelpCircle);
export const IconClock = icono(Clock);
export const IconCalendario = icono(Calendar);
export const IconLock = icono(Lock);
export const IconEye = icono(Eye);
export const IconEyeOff = icono(EyeOff);
export const IconChat = icono(Message);
export const IconList = icono(ListCheck);
export const IconFile = icono(FileText);
export const IconTelefono = icono(Phone);
export const IconFlechaIzquierda = icono(ArrowLeft);
/**
 * The plain name is the one that points down; the sideways chevrons carry their direction in the
 * name.
 */
export const IconChevron = icono(ChevronDown);
export const IconChevronDerecha = icono(ChevronRight);
export const IconChevronIzquierda = icono(ChevronLeft);
