import { type ComponentProps, useContext } from 'react';
import { Boton } from '../controles/Boton.tsx';
import { SalirDeAqui } from './useSalir.tsx';

/** Deja la ventana en la que está para ir a otra: si algo se perdería, ella lo pregunta antes. */
export function BotonParaIrse({ alIrse, ...boton }: ComponentProps<typeof Boton> & { alIrse: () => void }) {
  const salir = useContext(SalirDeAqui);
  return <Boton {...boton} onClick={() => salir(alIrse)} />;
}
