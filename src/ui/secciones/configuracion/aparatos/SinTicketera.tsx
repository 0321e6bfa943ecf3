/*
 * Covers the case where no printer was found, offering USB printers that Windows sees but hasn't
 * installed and addresses seen on the network. Both lists come from the connection result, and
 * either choice leads to the usual print test. Installing handles one port at a time, while a
 * network choice is stored in the shared settings and read back from there.
 */
import { useState } from 'react';
import {
  instalarTicketeraUSB,
  mensajeDeAparato,
  type ResultadoDeConectar,
  usarTicketeraEnRed,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { ProbarTicketera } from './ProbarTicketera.tsx';

/** Ninguna contestó: se ofrece instalar la que Windows ve por USB, o probar las que hay en la red. */
export function SinTicketera({ resultado }: { resultado: ResultadoDeConectar }) {
  const { usbSinInstalar, enRed } = resultado;
  // The advice on cables and drivers appears just when both lists are empty; otherwise the rows
  // below already give the user something to do.
  const nadaQueOfrecer = usbSinInstalar.length === 0 && enRed.length === 0;
  return (
    <>
      <FilaDeAjuste
        titulo="Ticketera"
        sub="No encontré ninguna ticketera conectada."
        aviso={
          nadaQueOfrecer &&
          'Revisa que esté encendida y con su cable puesto. Si es USB y trae un disco o un programa, instálala en Windows primero; si es de Bluetooth, emparéjala en Windows. Después vuelve a tocar «Buscar otra vez».'
        }
      />
      {usbSinInstalar.length > 0 && <PorInstalar puertos={usbSinInstalar} />}
      {enRed.length > 0 && <EnLaRed direcciones={enRed} />}
    </>
  );
}

function PorInstalar({ puertos }: { puertos: readonly string[] }) {
  // Both this and instalada hold a port name, with the empty string meaning none. While one port
  // installs the other buttons are disabled, and after a success every button stays disabled.
  const [instalando, setInstalando] = useState('');
  const [instalada, setInstalada] = useState('');
  // Messages are kept per port, so trying a second printer doesn't erase what was said about the
  // first.
  const [fallas, setFallas] = useState<Readonly<Record<string, string>>>({});

  const instalar = async (puerto: string) => {
    setInstalando(puerto);
    const respuesta = await instalarTicketeraUSB(puerto);
    setInstalando('');
    // Spreading the fallas captured at the click loses nothing, because the disabled buttons keep
    // two installations from overlapping.
    setFallas({ ...fallas, [puerto]: mensajeDeAparato(respuesta) });
    // Just a successful answer marks the port, which shows the print test; after a failure the
    // buttons are enabled again for another try.
    if (respuesta.ok) setInstalada(puerto);
  };
  return (
    <>
      {puertos.map((puerto) => (
        <FilaDeAjuste
          key={puerto}
          titulo="Hay una impresora USB sin instalar"
          sub="Windows la ve, pero no la tiene instalada. Tarvi la puede instalar por ti."
          aviso={fallas[puerto]}
        >
          <Boton
            ocupado={instalando === puerto}
            textoOcupado="Instalando…"
            disabled={instalada !== '' || (instalando !== '' && instalando !== puerto)}
            onClick={() => instalar(puerto)}
          >
            {instalada === puerto ? 'Instalada' : 'Instalarla'}
          </Boton>
        </FilaDeAjuste>
      ))}
      {instalada && <ProbarTicketera />}
    </>
  );
}

function EnLaRed({ direcciones }: { direcciones: readonly string[] }) {
  const { activa, conexion, host } = useAjustesAparatos().ticketera;
  // The choice is derived from the settings, so no local copy can drift from them. If the printer
  // is off or connected another way, a host left over from before isn't marked as chosen.
  const elegida = activa && conexion === 'red' ? host : '';
  // The test appears just when the stored address is one of those listed. Its key is the address,
  // so choosing another one mounts a new test, without the answers and tried changes of the
  // previous printer.
  return (
    <>
      <FilaDeAjuste
        titulo="En tu red hay impresoras"
        sub="Toca la que crees que es tu ticketera para probarla"
        apilado
      >
        <div className="apa-botones">
          {direcciones.map((direccion) => (
            <ChipDeOpcion
              key={direccion}
              elegido={direccion === elegida}
              onClick={() => usarTicketeraEnRed(direccion)}
            >
              {direccion}
            </ChipDeOpcion>
          ))}
        </div>
      </FilaDeAjuste>
      {direcciones.includes(elegida) && <ProbarTicketera key={elegida} />}
    </>
  );
}
