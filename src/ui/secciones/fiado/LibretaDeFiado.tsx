import { type KeyboardEvent, useCallback, useRef, useState } from 'react';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { useEscribirParaBuscar } from '../../piezas/comunes/useEscribirParaBuscar.ts';
import { Boton, Tecla } from '../../piezas/controles/Boton.tsx';
import { Entrada } from '../../piezas/controles/Campo.tsx';
import { SelectorDeOrden } from '../../piezas/controles/SelectorDeOrden.tsx';
import { IconLupa, IconPlus } from '../../piezas/iconos/iconos.ts';
import { CifrasDeLaLibreta } from './CifrasDeLaLibreta.tsx';
import { ListaDeClientes } from './ListaDeClientes.tsx';
import { type Libreta, useLibreta } from './useLibreta.ts';
import {
  NINGUNA_VENTANA,
  type PonerVentana,
  type VentanasAbiertas,
  VentanasDeLaLibreta,
} from './VentanasDeLaLibreta.tsx';
import './LibretaDeFiado.css';

/** A quién se le fía, cuánto debe y a quién hay que cobrarle primero. */
export function LibretaDeFiado() {
  const libreta = useLibreta();
  const { clientes, objetivo, conSaldo, buscando, orden, ordenar } = libreta;
  const [ventanas, setVentanas] = useState<VentanasAbiertas>(NINGUNA_VENTANA);
  const [buscado, setBuscado] = useState<string | null>(null);
  const poner: PonerVentana = useCallback((cambio) => setVentanas((antes) => ({ ...antes, ...cambio })), []);
  const hayVentana = Object.values(ventanas).some((de) => de !== null);

  useAterrizar('fiado', ({ clienteId }) => {
    if (!clienteId || !libreta.todos.some(({ id }) => id === clienteId)) return true;
    libreta.buscar('');
    setBuscado(clienteId);
    // Quien no debe no tiene ficha en la lista: se llega a su cuenta.
    if (!conSaldo.some(({ id }) => id === clienteId)) poner({ abono: null, cuenta: clienteId });
    return `cliente:${clienteId}`;
  });

  return (
    <>
      <CifrasDeLaLibreta libreta={libreta} />
      <div className="fiado-buscar">
        <Buscador libreta={libreta} activo={!hayVentana} alAbonar={(id) => poner({ abono: id })} />
        <Boton
          // Con alguien encontrado, lo que sigue es su abono.
          tipo={objetivo ? 'sereno' : 'principal'}
          icono={IconPlus}
          data-guia="fiado-nuevo"
          onClick={() => poner({ datos: { clienteId: null } })}
        >
          Cliente nuevo
        </Boton>
        <BotonAyuda seccion="fiado" />
      </div>
      <div className="fiado-linea">
        {clientes.length > 0 && (
          <h3 data-guia="fiado-lista">
            {buscando ? 'Clientes' : 'Cuentas por cobrar'}
            <small>{buscando ? clientes.length : `${clientes.length} de ${conSaldo.length}`}</small>
          </h3>
        )}
        <SelectorDeOrden
          criterios={libreta.ordenes}
          criterio={orden.id}
          setCriterio={(id) => ordenar({ id })}
          desc={orden.desc}
          setDesc={(desc) => ordenar({ desc })}
        />
      </div>
      <ListaDeClientes libreta={libreta} buscado={buscado} poner={poner} />
      <VentanasDeLaLibreta ventanas={ventanas} poner={poner} />
    </>
  );
}

interface PropiedadesDelBuscador {
  libreta: Libreta;
  activo: boolean;
  alAbonar: (clienteId: string) => void;
}

function Buscador({ libreta: { texto, buscar, objetivo }, activo, alAbonar }: PropiedadesDelBuscador) {
  const campo = useRef<HTMLInputElement>(null);
  useEscribirParaBuscar(campo, activo);

  const alTeclear = (evento: KeyboardEvent) => {
    if (evento.key === 'Escape' && texto) buscar('');
    else if (evento.key === 'Enter' && !evento.repeat && objetivo) alAbonar(objetivo.id);
    else return;
    evento.preventDefault();
  };
  return (
    <Entrada
      ref={campo}
      icono={IconLupa}
      aria-label="Buscar cliente por nombre o teléfono"
      placeholder="Busca a cualquier cliente por nombre o teléfono…"
      autoComplete="off"
      spellCheck={false}
      value={texto}
      onChange={({ target }) => buscar(target.value)}
      onKeyDown={alTeclear}
      sufijo={
        objetivo && (
          <span className="fiado-enter">
            <Tecla>Enter</Tecla> abona a {nombreCliente(objetivo)}
          </span>
        )
      }
    />
  );
}
